import { VideoView, type VideoPlayer } from 'expo-video';
import { StyleSheet } from 'react-native';

type SilentFilmProps = { player: VideoPlayer; onFirstFrame: () => void };

/** For a film that decorates a screen: it lets other apps play on, and the phone go dark. */
export function playSilently(player: VideoPlayer): void {
  player.muted = true;
  player.audioMixingMode = 'mixWithOthers';
  player.keepScreenOnWhilePlaying = false;
}

/** Fills what it stands in, and can lie under other views, which Android's usual surface can't. */
export const SilentFilm = ({ player, onFirstFrame }: SilentFilmProps) => (
  <VideoView
    contentFit="cover"
    nativeControls={false}
    onFirstFrameRender={onFirstFrame}
    player={player}
    style={StyleSheet.absoluteFill}
    surfaceType="textureView"
    useExoShutter={false}
  />
);

/*
 * Fills the space behind the sign-in screen with a looping film and a still picture. LoginBackdrop
 * holds the flag between them: Film reports its first frame, and only then is the picture taken
 * away, so no gap shows while the film loads. Film owns the player and starts it again when the
 * app becomes active.
 */
import { useVideoPlayer } from 'expo-video';
import { useEffect, useState } from 'react';
import { AppState, StyleSheet, View } from 'react-native';
import { useReducedMotion } from 'react-native-reanimated';

import { Image } from '@/components/ui/image';
import { playSilently, SilentFilm } from '@/components/ui/silent-film';

import poster from '../../../assets/images/login-bg-poster.webp';
import film from '../../../assets/videos/login-bg.mp4';

/** A silent film behind the sign-in buttons; its first picture stands there until it runs. */
export function LoginBackdrop() {
  const [isRunning, setIsRunning] = useState(false);
  // With reduced motion Film is not mounted, so no first frame is reported and the picture stays.
  const isStill = useReducedMotion();
  return (
    <View aria-hidden className="pointer-events-none" style={StyleSheet.absoluteFill}>
      {!isStill && <Film onFirstFrame={() => setIsRunning(true)} />}
      {!isRunning && (
        <Image
          contentFit="cover"
          imageDelivery="source"
          source={poster}
          style={StyleSheet.absoluteFill}
          transition={0}
        />
      )}
    </View>
  );
}

function Film({ onFirstFrame }: { onFirstFrame: () => void }) {
  // The function runs when the player is created, so it covers the first start, and the effect
  // below covers the later ones.
  const player = useVideoPlayer(film, (created) => {
    created.loop = true;
    playSilently(created);
    created.play();
  });
  useEffect(() => {
    // The system stops the film of an app in the background.
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') player.play();
    });
    return () => subscription.remove();
  }, [player]);
  return <SilentFilm onFirstFrame={onFirstFrame} player={player} />;
}

import { useState } from 'react';
import { View } from 'react-native';

import { AboveSheet } from '../above-sheet';
import { CollectionPoster, type CollectionPosterFields } from './collection-poster';
import { createPoster, PosterView, usePosterWidth } from '../poster/poster';
import { PosterActionsSheet } from '../poster/poster-actions-sheet';

type CollectionPosterSheetProps = {
  visible: boolean;
  onClose: () => void;
  fields: CollectionPosterFields;
};

/** The poster of a shared selection, to be saved and sent. */
export function CollectionPosterSheet({ visible, onClose, fields }: CollectionPosterSheetProps) {
  const width = usePosterWidth(0.7);
  const [poster] = useState(createPoster);
  return (
    <PosterActionsSheet
      announces={false}
      floatingAccessory={(sheetTop) => (
        <AboveSheet sheetTop={sheetTop}>
          <View className="overflow-hidden rounded-card-compact">
            {/* In other apps, clear corners would turn black. */}
            <PosterView poster={poster} style={{ backgroundColor: '#FFFFFF' }}>
              <CollectionPoster {...fields} width={width} />
            </PosterView>
          </View>
        </AboveSheet>
      )}
      getPoster={() => poster}
      onClose={onClose}
      title={fields.title}
      visible={visible}
      what="collection poster"
    />
  );
}

import { useState } from 'react';
import { useWindowDimensions, View } from 'react-native';

import { CollectionPoster, type CollectionPosterFields } from './collection-poster';
import { createPoster, PosterView } from './poster';
import { PosterActionsSheet } from './poster-actions-sheet';

type CollectionPosterSheetProps = {
  visible: boolean;
  onClose: () => void;
  fields: CollectionPosterFields;
};

/** The poster of a shared selection, to be saved and sent. */
export function CollectionPosterSheet({ visible, onClose, fields }: CollectionPosterSheetProps) {
  const window = useWindowDimensions();
  const [poster] = useState(createPoster);
  return (
    <PosterActionsSheet
      announces={false}
      floatingAccessory={() => (
        <View
          className="items-center justify-center"
          pointerEvents="none"
          style={{ height: window.height, paddingTop: 0.12 * window.height }}
        >
          <PosterView poster={poster}>
            <CollectionPoster {...fields} width={0.7 * window.width} />
          </PosterView>
        </View>
      )}
      getPoster={() => poster}
      onClose={onClose}
      title={fields.title}
      visible={visible}
      what="collection poster"
    />
  );
}

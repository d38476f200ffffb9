import { render, screen } from '@testing-library/react-native';

import { productCatalog } from '../../../../backend/product/product-catalog';
import { DataProviders } from '../../../../tests/support/data-providers';
import { picturesLeft } from '../../../../tests/support/native-picture-view';
import { startStandIn } from '../../../../tests/support/unit-stand-in';
import { prefetchCatalogMetadata } from '../catalog-metadata';
import { SkuSummary } from './sku-summary';

test('whoever taps through the colours sees the picture of the last one', async () => {
  const standIn = await startStandIn({ productCatalog });
  await prefetchCatalogMetadata();
  standIn.stop();
  const colours = ['red', 'blue', 'black', 'white', 'green'];
  const sheets = colours.map((colour) => (
    <SkuSummary
      key={colour}
      colorName={colour}
      imageUrl={`https://a.test/${colour}.png`}
      price={1}
      sku={null}
      title={colour}
    />
  ));
  await render(<>{sheets}</>, { wrapper: DataProviders });
  const updates = colours.map((colour) => {
    const [picture] = screen.getByLabelText(colour).queryAll(({ props }) => props.source);
    return { properties: picture!.props, height: 96 };
  });
  const left = picturesLeft(updates, { everyMs: 250, loadMs: 100 });
  expect(left).toEqual(['https://a.test/green.png']);
});

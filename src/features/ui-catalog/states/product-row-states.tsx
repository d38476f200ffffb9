/*
 * Shows a product row as it looks in an order, at checkout, in the cart and without a picture. The
 * same props take plain values or elements: count is the number 2 in the order and a stepper
 * elsewhere, and price is a string or a PriceText. The checkout and cart rows are live, while the
 * others are fixed.
 */
import { useState } from 'react';

import { Badge } from '@/components/ui/badge';
import { Checkbox } from '@/components/ui/checkbox';
import { PriceText } from '@/components/ui/price-text';
import { ProductRow } from '@/components/ui/product-row';
import { QtyStepper } from '@/components/ui/qty-stepper';
import { showToast } from '@/components/ui/toast';
import { LONG_CHINESE, LONG_ENGLISH } from './long-texts';
import { sampleWork } from './sample-pictures';
import { State } from './state-section';

export function ProductRowStates() {
  // Both steppers read and write this count, so a change at checkout shows in the cart too.
  // Checkout passes a minimum of 1; the cart leaves the limit to the stepper's default.
  const [count, setCount] = useState(1);
  // Set by the checkbox alone. The row's own press handler shows a toast and leaves the tick as it
  // is.
  const [isTicked, setIsTicked] = useState(true);
  return (
    <>
      <State name="In an order">
        <ProductRow
          count={2}
          name="Koi under the bridge, heavy cotton shirt"
          options="Washed black / L / Cotton"
          picture={sampleWork(0, 1)}
          price="129"
        />
      </State>
      <State name="At checkout">
        <ProductRow
          count={<QtyStepper min={1} onChange={setCount} value={count} />}
          name={LONG_ENGLISH}
          options="Off white"
          picture={sampleWork(1, 1)}
          price={<PriceText amount="99" originalAmount="129" />}
          tag="XL"
        >
          <Badge className="self-start" variant="brand">
            <Badge.Label>2 at the flash price</Badge.Label>
          </Badge>
        </ProductRow>
      </State>
      <State name="In the cart, pressed as a whole">
        <ProductRow
          count={<QtyStepper onChange={setCount} value={count} />}
          leading={
            <Checkbox
              accessibilityLabel="Choose"
              checked={isTicked}
              className="self-center"
              onCheckedChange={setIsTicked}
            />
          }
          name={LONG_CHINESE}
          onPress={() => showToast('The product')}
          options="米白 / M"
          picture={sampleWork(2, 1)}
          pictureSize="lg"
          price="1280.5"
        />
      </State>
      <State name="Without a picture">
        <ProductRow name="A product that is gone" picture={undefined} pictureSize="sm" />
      </State>
    </>
  );
}

import { useLingui } from '@lingui/react';

import { Button, ButtonLabel } from '@/components/ui/button';
import { CustomerServiceIcon } from '@/components/ui/customer-service-icon';
import { Icon } from '@/components/ui/icon';
import { LabelValueRow } from '@/components/ui/label-value-row';
import { Typography } from '@/components/ui/typography';
import { openCustomerService } from '@/features/customer-service/customer-service';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { Section } from '../page-kit';
import type { PendingApplication } from '../pending-applications';
import type { AfterSaleOptions } from '../schema';

type PendingConfirmationProps = {
  application: PendingApplication;
  reasons?: AfterSaleOptions['reasons'];
};

/** What was sent without an answer. It can be sent again, but not changed. */
export function PendingConfirmation({ application, reasons }: PendingConfirmationProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { orderId, body } = application;
  // Only the server has words for it, and it may be out of reach.
  const reason = reasons?.find(({ code }) => code === body.reasonCode)?.label;
  return (
    <Section title={_('E87POo' /* Confirm your previous request */)}>
      <Typography color="muted" type="body-sm">
        {_('jRDRiH' /* We don't know whether this request reached us. … */)}
      </Typography>
      {reason && (
        <LabelValueRow label={_('M9kPrQ' /* Reason */)} selectable>
          {reason}
        </LabelValueRow>
      )}
      {body.description ? (
        <Typography selectable type="body-sm">
          {body.description}
        </Typography>
      ) : null}
      <Typography color="muted" type="body-sm">
        {_('wM5z8k' /* Images: {count} */, { count: body.imageAssetIds.length })}
      </Typography>
      <Button
        className="mt-2"
        onPress={() => navigation.push({ pathname: '/after-sales', params: { orderId } })}
        size="sm"
        variant="outline"
      >
        {_('p7FJMV' /* View requests */)}
      </Button>
      <Button
        onPress={() => openCustomerService({ source: 'order', orderId })}
        size="sm"
        variant="ghost"
      >
        <Icon as={CustomerServiceIcon} />
        <ButtonLabel>{_('aGeRLL' /* Contact support */)}</ButtonLabel>
      </Button>
    </Section>
  );
}

/*
 * Shows headings, body texts and a code sample, then a separator and a wrapping row with the badge
 * variants. Nothing here holds state or reacts to a press. Almost every text is looked up by
 * message id when the section renders, while the code sample is a literal and reads the same in
 * every language.
 */
import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Badge } from '@/components/ui/badge';
import { Separator } from '@/components/ui/separator';
import { Typography } from '@/components/ui/typography';

export function TextSection() {
  // The lookup takes the short id, and the comment beside an id only tells the reader what it
  // says. Editing that comment changes nothing on the screen. Taking the function from the hook
  // redraws the section when the language changes.
  const { _ } = useLingui();
  return (
    <>
      <Typography type="h1">{_('b8TSjO' /* Heading one */)}</Typography>
      <Typography type="h2">{_('y0AByo' /* Heading two */)}</Typography>
      <Typography type="h3">{_('LDdfrI' /* Heading three */)}</Typography>
      <Typography type="h4">{_('d0YzaA' /* Heading four */)}</Typography>
      <Typography color="muted" type="body">
        {_('uE7m-N' /* Muted body text */)}
      </Typography>
      <Typography>{_('IUl1j9' /* Body text */)}</Typography>
      <Typography type="body-sm" weight="medium">
        {_('C282kc' /* Small Emphasis Text */)}
      </Typography>
      <Typography color="muted" type="body-sm">
        {_('PNuumv' /* Small muted text */)}
      </Typography>
      <Typography type="code">--color-control-brand</Typography>
      <Separator />
      <View className="flex-row flex-wrap gap-2">
        <Badge>
          <Badge.Label>{_('mN_rjl' /* Default */)}</Badge.Label>
        </Badge>
        <Badge variant="secondary">
          <Badge.Label>{_('bL4VgC' /* Secondary */)}</Badge.Label>
        </Badge>
        <Badge variant="outline">
          <Badge.Label>{_('-cQSao' /* Outline */)}</Badge.Label>
        </Badge>
        <Badge variant="destructive">
          <Badge.Label>{_('QYeQFW' /* Destructive */)}</Badge.Label>
        </Badge>
        <Badge testID="catalog-badge-success" variant="success">
          <Badge.Label>{_('6GadAm' /* Succeeded */)}</Badge.Label>
        </Badge>
        <Badge testID="catalog-badge-warning" variant="warning">
          <Badge.Label>{_('gVahB8' /* In progress */)}</Badge.Label>
        </Badge>
        <Badge testID="catalog-badge-info" variant="info">
          <Badge.Label>{_('OkBfEy' /* Info */)}</Badge.Label>
        </Badge>
        <Badge testID="catalog-badge-danger" variant="danger">
          <Badge.Label>{_('hKFPmX' /* Danger */)}</Badge.Label>
        </Badge>
      </View>
    </>
  );
}

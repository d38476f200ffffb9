/*
 * Shows a card with all its parts filled in, followed by an action list with three kinds of row:
 * default, disabled and danger. The card is only for looking at, as its buttons have no handlers.
 * In the list, the default row answers a press with a toast and the danger row with an error
 * message, so those two styles of feedback can be tried here as well.
 */
import { useLingui } from '@lingui/react';
import { LockIcon } from 'phosphor-react-native/src/icons/Lock';
import { PaletteIcon } from 'phosphor-react-native/src/icons/Palette';
import { TrashIcon } from 'phosphor-react-native/src/icons/Trash';
import { View } from 'react-native';

import { ActionList } from '@/components/ui/action-list';
import { Avatar, AvatarFallback } from '@/components/ui/avatar';
import { Badge } from '@/components/ui/badge';
import { Button } from '@/components/ui/button';
import {
  Card,
  CardContent,
  CardDescription,
  CardFooter,
  CardHeader,
  CardTitle,
} from '@/components/ui/card';
import { showError, showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';

export function CardSection() {
  const { _ } = useLingui();
  // Class names that end in ! are marked important, so the alignment set here wins over the one
  // that CardHeader or CardFooter may bring. The avatar is given no image, only a fallback with
  // two letters.
  return (
    <>
      <Card>
        <CardHeader className="flex-row items-center! gap-3">
          <Avatar alt={_('BKSzg2' /* Parvelo sample avatar */)} className="size-12">
            <AvatarFallback>
              <Typography className="font-black" type="body-sm">
                PV
              </Typography>
            </AvatarFallback>
          </Avatar>
          <View className="flex-1 gap-1.5">
            <CardTitle>{_('uj2x0P' /* Card title */)}</CardTitle>
            <CardDescription>{_('J6ghDe' /* What it holds */)}</CardDescription>
          </View>
          <Badge>
            <Badge.Label>{_('0MekiO' /* Example */)}</Badge.Label>
          </Badge>
        </CardHeader>
        <CardContent>
          <Typography color="muted" type="body-sm">
            {_('gcwGAX' /* A card holds one thing and what you can do with it */)}
          </Typography>
        </CardContent>
        <CardFooter className="items-stretch! gap-2">
          <Button className="flex-1" size="sm">
            {_('TQBltg' /* Primary action */)}
          </Button>
          <Button className="flex-1" size="sm" variant="outline">
            {_('BQJ4YZ' /* Secondary Action */)}
          </Button>
        </CardFooter>
      </Card>
      <ActionList
        items={[
          {
            id: 'catalog-default-action',
            icon: PaletteIcon,
            title: _('xMJKUS' /* List item */),
            trailingText: _('k3htIB' /* Value */),
            // The text is looked up when the row is pressed. The disabled row after this one has
            // no handler at all, and like the danger row it sets disclosure to false.
            onPress: () => showToast(_('EFd-iV' /* Default list item selected */)),
          },
          {
            id: 'catalog-disabled-action',
            icon: LockIcon,
            title: _('FqFkFE' /* Disabled list item */),
            disabled: true,
            disclosure: false,
          },
          {
            id: 'catalog-danger-action',
            icon: TrashIcon,
            title: _('8YCAG7' /* Danger list item */),
            tone: 'danger',
            disclosure: false,
            // Nothing is deleted: the row only shows how a destructive action looks, and its
            // message goes through showError where the default row uses showToast.
            onPress: () => showError(_('AvoxD3' /* This is the destructive action style */)),
          },
        ]}
      />
    </>
  );
}

/*
 * Shows the application as a section that folds: the reason is always visible, and a press reveals
 * the order number, the time, the description and the photos. The folded part is not mounted at
 * all, so each PrivateEvidenceImage starts its work on opening and cleans up after itself on
 * closing. An empty description or an empty list of photos leaves out its part.
 */
import { useLingui } from '@lingui/react';
import { CaretDownIcon } from 'phosphor-react-native/src/icons/CaretDown';
import { CaretUpIcon } from 'phosphor-react-native/src/icons/CaretUp';
import { useState } from 'react';
import { Pressable, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { LabelValueRow } from '@/components/ui/label-value-row';
import { Typography } from '@/components/ui/typography';

import { useDateText } from '../labels';
import { Section } from '../page-kit';
import type { AfterSaleDetail } from '../schema';
import { PrivateEvidenceImage } from './private-evidence-image';

type ApplicationInformationProps = { userId: string; detail: AfterSaleDetail };

/** What the user has written. Closed, it loads none of the photos. */
export function ApplicationInformation({ userId, detail }: ApplicationInformationProps) {
  const { _ } = useLingui();
  const dateText = useDateText();
  const { id, reasonLabel, orderNumber, createdAt, description, images } = detail;
  // Holds the id of the request that was opened, not a plain yes or no. If the same component is
  // given another request, the ids differ and the section is closed without an effect to reset it:
  // opened for "a" and then given "b", it shows "b" folded, and no photos of "b" are loaded until
  // the user asks for them.
  const [openId, setOpenId] = useState<string | null>(null);
  const isOpen = openId === id;
  return (
    <Section>
      <Pressable
        accessibilityLabel={
          isOpen ? _('mvmQfQ' /* Hide request details */) : _('cuvqbt' /* Show request details */)
        }
        accessibilityValue={{ text: reasonLabel }}
        aria-expanded={isOpen}
        className="min-h-12 flex-row items-center gap-3 active:opacity-pressed"
        onPress={() => setOpenId(isOpen ? null : id)}
        role="button"
      >
        <View className="flex-1">
          <Typography color="muted" type="body-xs">
            {_('LqVNYa' /* Your request */)}
          </Typography>
          <Typography weight="semibold">{reasonLabel}</Typography>
        </View>
        <Icon as={isOpen ? CaretUpIcon : CaretDownIcon} className="text-icon-secondary" />
      </Pressable>
      {isOpen && (
        <>
          <LabelValueRow label={_('S-lC2y' /* Order number */)} selectable>
            {orderNumber}
          </LabelValueRow>
          <LabelValueRow label={_('3vrjGh' /* Requested at */)} selectable>
            {dateText(createdAt)}
          </LabelValueRow>
          {description ? (
            <Typography selectable type="body-sm">
              {description}
            </Typography>
          ) : null}
          {images.length > 0 && (
            <View className="flex-row flex-wrap gap-2">
              {images.map(({ assetId, url }) => (
                <PrivateEvidenceImage
                  key={assetId}
                  afterSaleId={id}
                  assetId={assetId}
                  url={url}
                  userId={userId}
                />
              ))}
            </View>
          )}
        </>
      )}
    </Section>
  );
}

import { Trans, useLingui } from '@lingui/react';
import { type ReactElement, type ReactNode, useRef, useState } from 'react';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { Checkbox } from '@/components/ui/checkbox';
import { cn } from '@/components/ui/class-names';
import {
  Dialog,
  DialogContent,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '@/components/ui/dialog';
import { Typography } from '@/components/ui/typography';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { getAuthLegalHref } from './login-link';

/** Consent to the legal documents, which a sign-in needs before it begins. */
export function useAgreement() {
  const [isAgreed, setIsAgreed] = useState(false);
  const [isAsking, setIsAsking] = useState(false);
  const waiting = useRef<(() => void) | null>(null);
  return {
    /** Runs the action at once, or asks for consent first and runs it then. */
    runWithConsent(action: () => void): void {
      if (isAgreed) {
        action();
        return;
      }
      waiting.current = action;
      setIsAsking(true);
    },
    checkbox: { checked: isAgreed, onToggle: () => setIsAgreed((agreed) => !agreed) },
    sheet: {
      visible: isAsking,
      onClose: () => {
        waiting.current = null;
        setIsAsking(false);
      },
      onAgree: () => {
        // Taken first: the dialog reports its closing too, and that drops what is waiting.
        const action = waiting.current;
        waiting.current = null;
        setIsAgreed(true);
        setIsAsking(false);
        action?.();
      },
    },
  };
}

/** The links for parts 0 and 1 of a sentence about both documents. */
export function useLegalLinks(className: string, beforeOpening?: () => void) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const link = (slug: string, label: string): ReactElement => (
    <Typography
      aria-label={label}
      className={className}
      role="link"
      onPress={() => {
        beforeOpening?.();
        navigation.push(getAuthLegalHref(slug));
      }}
    />
  );
  return {
    0: link('user-agreement', _('nUPQ76' /* Terms of Service */)),
    1: link('privacy-policy', _('7nIkSW' /* Privacy Policy */)),
  };
}

type ConsentProps = { checked: boolean; onToggle: () => void };
type ConsentRowProps = ConsentProps & {
  className?: string;
  checkboxClassName?: string;
  textClassName?: string;
  children: ReactNode;
};

/** A box to tick, which the sentence beside it ticks too. */
export function ConsentRow({
  checked,
  onToggle,
  className,
  checkboxClassName,
  textClassName,
  children,
}: ConsentRowProps) {
  const { _ } = useLingui();
  return (
    <View className={cn('flex-row gap-2', className)}>
      <Checkbox
        accessibilityLabel={_('KrgdJh' /* Read and agree to the terms */)}
        checked={checked}
        className={cn('mt-3.5', !checked && checkboxClassName)}
        onCheckedChange={onToggle}
      />
      <Typography
        className={cn('shrink py-3 text-xs-prose text-muted-foreground', textClassName)}
        onPress={onToggle}
      >
        {children}
      </Typography>
    </View>
  );
}

export function AgreementCheckbox(props: ConsentProps) {
  const links = useLegalLinks('text-xs-prose text-foreground underline');
  return (
    <ConsentRow {...props}>
      <Trans id="gAhAC2" /* I've read and agree to the … */ components={links} />
    </ConsentRow>
  );
}

type AgreementSheetProps = { visible: boolean; onClose: () => void; onAgree: () => void };

export function AgreementSheet({ visible, onClose, onAgree }: AgreementSheetProps) {
  const { _ } = useLingui();
  const links = useLegalLinks('text-sm-prose text-link underline', onClose);
  const title = _('0sbEwq' /* Terms of Service and Privacy Policy */);
  return (
    <Dialog open={visible} onOpenChange={(open) => !open && onClose()}>
      <DialogContent accessibilityLabel={title} className="max-w-dialog" portalHost="alerts">
        <DialogHeader>
          <DialogTitle>{title}</DialogTitle>
        </DialogHeader>
        <Typography className="text-sm-prose text-muted-foreground">
          <Trans id="2IQm0N" /* To protect your rights, please read … */ components={links} />
        </Typography>
        <DialogFooter>
          <Button onPress={onAgree}>{_('FhozrD' /* Agree and continue */)}</Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  );
}

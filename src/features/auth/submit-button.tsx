import { Button } from '@/components/ui/button';
import { Spinner } from '@/components/ui/spinner';

type SubmitButtonProps = {
  label: string;
  isBusy: boolean;
  disabled: boolean;
  onPress: () => void;
};

/** The one strong button of a sign-in form. */
export function SubmitButton({ label, isBusy, disabled, onPress }: SubmitButtonProps) {
  return (
    <Button
      accessibilityLabel={label}
      accessibilityState={{ busy: isBusy }}
      className="w-full"
      disabled={disabled || isBusy}
      onPress={onPress}
    >
      {isBusy ? <Spinner size="sm" /> : label}
    </Button>
  );
}

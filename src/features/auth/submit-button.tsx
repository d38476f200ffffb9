import { Button } from '@/components/ui/button';

type SubmitButtonProps = {
  label: string;
  isBusy: boolean;
  disabled: boolean;
  onPress: () => void;
};

/** The one strong button of a sign-in form. */
export function SubmitButton({ label, isBusy, disabled, onPress }: SubmitButtonProps) {
  return (
    <Button className="w-full" disabled={disabled} onPress={onPress} pending={isBusy}>
      {label}
    </Button>
  );
}

/*
 * Renders alerts in both listed variants, then one with its own icon and a long title, and one
 * with a title but no description. Everything is static.
 */
import { GiftIcon } from 'phosphor-react-native/src/icons/Gift';

import { Alert, AlertDescription, AlertTitle } from '@/components/ui/alert';
import { Icon } from '@/components/ui/icon';
import { LONG_CHINESE, LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

/**
 * `as const` keeps the two names as literals instead of plain strings, so they can be passed as
 * `variant`, and each also names its sample.
 */
export function AlertStates() {
  return (
    <>
      {(['default', 'destructive'] as const).map((variant) => (
        <State key={variant} name={variant}>
          <Alert variant={variant}>
            <AlertTitle>Title</AlertTitle>
            <AlertDescription>{LONG_ENGLISH}</AlertDescription>
          </Alert>
        </State>
      ))}
      <State name="Own icon, long title">
        <Alert icon={<Icon as={GiftIcon} className="text-success" size={16} />}>
          <AlertTitle>{LONG_CHINESE}</AlertTitle>
          <AlertDescription>{LONG_CHINESE}</AlertDescription>
        </Alert>
      </State>
      <State name="Title alone">
        <Alert>
          <AlertTitle>Title</AlertTitle>
        </Alert>
      </State>
    </>
  );
}

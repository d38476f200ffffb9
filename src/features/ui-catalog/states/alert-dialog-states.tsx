/*
 * Opens alerts of several shapes and writes what they report into a line of text below the
 * buttons. Each button takes its options from a map and adds an `onEnd` handler when pressed, so
 * answers and endings land in one shared list of events.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { type AlertOptions, showAlert } from '@/components/ui/alert-dialog';
import { Button } from '@/components/ui/button';
import { Typography } from '@/components/ui/typography';
import { LONG_ENGLISH } from './long-texts';

export function AlertDialogStates() {
  const [events, setEvents] = useState<string[]>([]);
  // Takes the event name first and returns the handler, so `add('kept')` records nothing until it
  // is called. The updater form keeps both events when two arrive before the next render.
  const add = (event: string) => () => setEvents((earlier) => [...earlier, event]);

  // `as const` keeps `cancel` as a literal type; otherwise it would widen to `string`.
  const cancel = { label: 'Keep it', style: 'cancel', onPress: add('kept') } as const;
  const remove = { label: 'Delete', style: 'destructive', onPress: add('deleted') } as const;
  const first = { title: 'First question', actions: [cancel, remove] };
  // Keys double as button texts and React keys.
  const alerts: Record<string, AlertOptions> = {
    'Ask to confirm': {
      title: 'Delete this address?',
      message: 'You can add it again at any time.',
      actions: [cancel, remove],
    },
    'Ask without a way out': {
      title: 'Restart to finish the update',
      actions: [cancel, { label: 'Restart', onPress: add('restarted') }],
      cancelable: false,
    },
    'Only a title': { title: 'That is all', actions: [{ label: 'OK' }] },
    'Long texts': {
      title: LONG_ENGLISH,
      message: `${LONG_ENGLISH}. `.repeat(20),
      actions: [cancel, { label: 'Open the system settings' }],
    },
  };
  return (
    <View className="gap-2">
      <View className="flex-row flex-wrap gap-2">
        {Object.entries(alerts).map(([name, options]) => (
          <Button
            key={name}
            onPress={() => showAlert({ ...options, onEnd: add('over') })}
            size="sm"
            variant="secondary"
          >
            {name}
          </Button>
        ))}
        <Button
          onPress={() => {
            // Both calls run in one press, the second without waiting for an answer to the first.
            // Their different `onEnd` names tell the two endings apart in the log.
            showAlert({ ...first, onEnd: add('first over') });
            showAlert({ ...first, title: 'Second question', onEnd: add('second over') });
          }}
          size="sm"
          variant="secondary"
        >
          Two at once
        </Button>
      </View>
      <Typography color="muted" type="body-xs">
        {events.join(', ') || 'Nothing asked yet'}
      </Typography>
    </View>
  );
}

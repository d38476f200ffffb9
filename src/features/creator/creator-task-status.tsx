import { useLingui } from '@lingui/react';
import { CheckCircleIcon } from 'phosphor-react-native/src/icons/CheckCircle';
import { SparkleIcon } from 'phosphor-react-native/src/icons/Sparkle';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { Typography } from '@/components/ui/typography';

import { CreatorPage } from './creator-page';

type CreatorTaskStatusProps = {
  taskCompleted: boolean;
  upgrading: boolean;
  upgradeError: string | null;
  onUpgrade: () => void;
};

/** For those who are no creators yet: what is still to be done, or the upgrade itself. */
export function CreatorTaskStatus({
  taskCompleted,
  upgrading,
  upgradeError,
  onUpgrade,
}: CreatorTaskStatusProps) {
  const { _ } = useLingui();
  return (
    <CreatorPage>
      <View className="size-20 items-center justify-center rounded-full bg-brand-soft">
        <Icon
          as={taskCompleted ? CheckCircleIcon : SparkleIcon}
          className="text-content-brand"
          size={40}
          weight="fill"
        />
      </View>
      <Typography align="center" className="mt-5 text-2xl" role="heading" weight="bold">
        {taskCompleted ? _('naCG_G' /* Task completed */) : _('DHzBk0' /* Complete either task */)}
      </Typography>
      <Typography align="center" className="mt-2 text-sm" color="muted">
        {taskCompleted
          ? _('VcAY3_' /* You can upgrade now, and your status is permanent */)
          : _('6hjnn3' /* Complete either requirement to unlock creator status permanently. */)}
      </Typography>
      {taskCompleted ? (
        <View className="mt-8 w-full gap-3">
          <Button className="w-full rounded-full" onPress={onUpgrade} pending={upgrading}>
            {_('HWoFxa' /* Become a creator */)}
          </Button>
          {upgradeError && (
            <Typography align="center" aria-live="polite" className="text-sm text-on-danger-soft">
              {upgradeError}
            </Typography>
          )}
        </View>
      ) : (
        <View className="mt-8 w-full gap-row-gap">
          <TaskRow index={1}>{_('KZuSA_' /* Buy something you designed */)}</TaskRow>
          <TaskRow index={2}>{_('v640wH' /* Sell one of your designs */)}</TaskRow>
          <Typography align="center" className="mt-1 text-xs" color="muted">
            {_('r7ggcO' /* Counts automatically once the order is paid */)}
          </Typography>
        </View>
      )}
    </CreatorPage>
  );
}

function TaskRow({ index, children }: { index: number; children: string }) {
  return (
    <Panel compact className="flex-row items-center gap-3">
      <View className="size-8 items-center justify-center rounded-full bg-brand-soft">
        <Typography className="text-sm text-content-brand" weight="bold">
          {index}
        </Typography>
      </View>
      <Typography className="flex-1">{children}</Typography>
    </Panel>
  );
}

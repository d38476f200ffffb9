import { StyleSheet, View, type ViewProps } from 'react-native';

import { Button, type ButtonProps, PillButtonsContext } from './button';
import { cn } from './class-names';
import { TypographyScaleRoleContext } from './font-scale';
import { APP_BAR_ACTION_OPTICAL_INSET, APP_BAR_LAYOUT } from './tokens';

/** The top row of a screen. The inset of the status bar belongs to the screen. */
export function AppBar({ className, style, ...props }: ViewProps) {
  return (
    <TypographyScaleRoleContext value="chrome">
      <PillButtonsContext value={true}>
        <View
          className={cn('flex-row items-center px-page-gutter', className)}
          style={StyleSheet.flatten([style, styles.bar])}
          {...props}
        />
      </PillButtonsContext>
    </TypographyScaleRoleContext>
  );
}

export type AppBarActionProps = Omit<ButtonProps, 'size' | 'style'> & {
  style?: ViewProps['style'];
  /** At an edge, the icon moves outwards until it lines up with the content of the screen. */
  edge?: 'leading' | 'trailing';
};

const HIT_SLOP = (APP_BAR_LAYOUT.minimumTouchTarget - APP_BAR_LAYOUT.actionSize) / 2;

export function AppBarAction({
  edge,
  hitSlop = HIT_SLOP,
  variant = 'ghost',
  className,
  style,
  ...props
}: AppBarActionProps) {
  return (
    <Button
      className={cn('rounded-full p-0', className)}
      hitSlop={hitSlop}
      size="icon"
      style={[style, styles.action, edge && styles[edge]]}
      variant={variant}
      {...props}
    />
  );
}

const styles = StyleSheet.create({
  // Never shorter, and free to grow with its content, whatever the caller says.
  bar: { height: undefined, minHeight: APP_BAR_LAYOUT.height, maxHeight: undefined },
  action: {
    width: APP_BAR_LAYOUT.actionSize,
    height: APP_BAR_LAYOUT.actionSize,
    borderRadius: APP_BAR_LAYOUT.actionSize / 2,
  },
  leading: { marginLeft: -APP_BAR_ACTION_OPTICAL_INSET },
  trailing: { marginRight: -APP_BAR_ACTION_OPTICAL_INSET },
});

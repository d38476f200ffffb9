/*
 * Renders an array of items as rows in one rounded group, with a thin line between neighbours. The
 * list supplies the frame and the lines, while a private row component turns each item's fields
 * into colours, an icon or spinner, the accessibility state and the trailing part. Rows keep no
 * state of their own, so busy and disabled rows change only when the caller passes new items.
 */
import { ListGroup } from 'heroui-native/list-group';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { type ComponentProps, Fragment } from 'react';
import { View } from 'react-native';

import { ariaState } from './accessibility-state';
import { cn } from './class-names';
import { Icon, type IconGlyph } from './icon';
import { Spinner } from './spinner';
import { Typography } from './typography';

export type ActionListItem = {
  /**
   * Serves as the React key of the row, so it must be unique within one list.
   */
  id: string;
  icon?: IconGlyph;
  title: string;
  trailingText?: string;
  /**
   * Called without the press event, because the row wraps it in a function of its own.
   */
  onPress?: () => void;
  tone?: 'danger';
  /** A caret says that the row opens something; it stands there unless this is false. */
  disclosure?: boolean;
  /**
   * Dims the row as well as blocking it; a pending row is blocked too but keeps its full opacity.
   */
  disabled?: boolean;
  /** Busy: a spinner takes the place of the icon, and presses do nothing. */
  pending?: boolean;
};

/**
 * Both omitted props belong to the list. Since `props` is spread after `variant`, this type is
 * what keeps a caller from replacing it.
 */
export type ActionListProps = Omit<ComponentProps<typeof ListGroup>, 'variant' | 'children'> & {
  items: ActionListItem[];
};

/**
 * A divider follows each row but the last: three items get two, an empty array none. Its left
 * inset depends on the row above it, `ml-12` with an icon and `ml-4` without.
 */
export function ActionList({ items, className, ...props }: ActionListProps) {
  return (
    <ListGroup
      className={cn('rounded-card-compact bg-card p-0', className)}
      variant="transparent"
      {...props}
    >
      {items.map((item, index) => (
        <Fragment key={item.id}>
          <ActionRow {...item} />
          {index < items.length - 1 && (
            <View
              className={cn('h-px bg-border', item.icon ? 'ml-12' : 'ml-4')}
              testID="action-list-divider"
            />
          )}
        </Fragment>
      ))}
    </ListGroup>
  );
}

function ActionRow({
  icon,
  title,
  trailingText,
  onPress,
  tone,
  disclosure = true,
  disabled = false,
  pending = false,
}: ActionListItem) {
  // One colour in two forms: the class is for the title and icon, the token for the spinner.
  // Change them together, or the row changes colour when it becomes pending.
  const [color, colorToken] =
    tone === 'danger'
      ? ['text-destructive', '--color-destructive']
      : ['text-card-foreground', '--color-card-foreground'];
  return (
    <ListGroup.Item
      {...ariaState({ busy: pending, disabled: disabled || pending })}
      accessibilityLabel={trailingText ? `${title}, ${trailingText}` : title}
      className={cn(
        'min-h-14 gap-3 px-4 py-2.5 active:bg-surface-pressed',
        disabled && 'opacity-disabled',
      )}
      disabled={disabled || pending}
      onPress={onPress && (() => onPress())}
      role="button"
    >
      {pending ? (
        <Spinner colorToken={colorToken} size={20} />
      ) : (
        icon && <Icon as={icon} className={color} weight="regular" />
      )}
      <Typography className={cn('flex-1 text-base', color)}>{title}</Typography>
      {(trailingText || disclosure) && (
        <View className="max-w-1/2 flex-row items-center gap-1.5">
          {trailingText ? (
            <Typography align="end" className="shrink text-tertiary-foreground" type="body-xs">
              {trailingText}
            </Typography>
          ) : null}
          {disclosure && (
            <Icon
              as={CaretRightIcon}
              className="text-tertiary-foreground"
              size={16}
              weight="regular"
            />
          )}
        </View>
      )}
    </ListGroup.Item>
  );
}

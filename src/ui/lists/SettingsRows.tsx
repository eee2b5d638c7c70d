import { Switch } from '@/ui/controls/Switch';
import type { IconName } from '@/ui/icons/glyphs';
import { Icon } from '@/ui/icons/Icon';
import { colors } from '@/ui/tokens/colors';
import { Row, RowBody } from './SettingsList';

type RowFace = {
  icon?: IconName;
  title: string;
  hint?: string;
  /** What a screen reader says, when that isn't the title. */
  label?: string;
};

type ActionRowProps = RowFace & {
  onPress: () => void;
  /** For a row that unfolds something under it. */
  expanded?: boolean;
  /** False for a row that acts at once and leads nowhere. */
  hasChevron?: boolean;
};

export function ActionRow({
  icon,
  title,
  hint,
  label,
  onPress,
  expanded,
  hasChevron = true,
}: ActionRowProps) {
  return (
    <Row label={label ?? title} expanded={expanded} onPress={onPress}>
      {icon && <Icon name={icon} />}
      <RowBody title={title} hint={hint} />
      {hasChevron && <Icon name={expanded ? 'down' : 'right'} size={18} color={colors.muted} />}
    </Row>
  );
}

type SwitchRowProps = RowFace & { value: boolean; onChange: (value: boolean) => void; disabled?: boolean };

export function SwitchRow({ icon, title, hint, label, ...control }: SwitchRowProps) {
  return (
    <Row>
      {icon && <Icon name={icon} />}
      <RowBody title={title} hint={hint} />
      <Switch label={label ?? title} {...control} />
    </Row>
  );
}

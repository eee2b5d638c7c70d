/*
 * Lists the channels of a match in a sheet, one pressable row for each choice. The caller supplies
 * each row's label, hint and action, and owns whether the sheet is visible.
 */
import type { DecoratedChannel } from '@/core/library';
import { ChannelLogo, Icon, List, Row, RowBody, Sheet } from '@/ui';

type ChannelChoice = { channel: DecoratedChannel; hint?: string; label: string; onPick: () => void };

type ChannelPickerProps = {
  visible: boolean;
  title: string;
  sub: string;
  /**
   * A channel may appear once only, since its id is the row's key.
   */
  choices: readonly ChannelChoice[];
  onClose: () => void;
};

/** The channels of one match. A tap closes the sheet, then plays. */
export function ChannelPicker({ choices, ...sheet }: ChannelPickerProps) {
  // `onClose` serves both the sheet, which gets it with the other props, and the rows.
  return (
    <Sheet {...sheet}>
      <List>
        {choices.map(({ channel, hint, label, onPick }) => (
          <Row
            key={channel.id}
            label={label}
            onPress={() => {
              sheet.onClose();
              onPick();
            }}
          >
            <ChannelLogo name={channel.name} logoUrl={channel.logoUrl} width={52} height={36} base={14} />
            <RowBody title={channel.name} hint={hint} />
            <Icon name="play" size={16} />
          </Row>
        ))}
      </List>
    </Sheet>
  );
}

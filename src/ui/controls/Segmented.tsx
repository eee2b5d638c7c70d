/*
 * Draws a row of pill-shaped choices, exposed to assistive technology as a radio group. Selection
 * is controlled: a press reports the segment's `id` through `onChange`, and the mark moves only
 * when the caller passes the new `value`. `Segmented` builds the press targets and picks a colour
 * from the checked and pressed states, and `SegmentFace` draws the icon and the label in it.
 */
import { StyleSheet, View } from 'react-native';
import type { IconName } from '@/ui/icons/glyphs';
import { Icon } from '@/ui/icons/Icon';
import { useScreenLayout } from '@/ui/layout/ScreenLayout';
import { frosted } from '@/ui/surfaces/paint';
import { Text } from '@/ui/text/Text';
import { colors } from '@/ui/tokens/colors';
import { glass } from '@/ui/tokens/materials';
import { radius } from '@/ui/tokens/metrics';
import { isActive, PressTarget } from './PressTarget';

/** More segments than this share the width by the length of their labels, or the longest would be cut. */
const MAX_EQUAL_SHARES = 4;

export type Segment<Id extends string = string> = { id: Id; label: string; icon?: IconName };

type SegmentedProps<Id extends string> = {
  label: string;
  /**
   * The ids must be unique: each one is a React key and is compared with `value`, so two equal ids
   * would both look checked.
   */
  segments: readonly Segment<Id>[];
  /**
   * A value that matches no `id` leaves the whole group unchecked.
   */
  value: Id;
  /**
   * Also called when the segment already checked is pressed again.
   */
  onChange: (id: Id) => void;
  /**
   * Fills the parent's width. Four segments get equal shares through `flex: 1`; with five, each
   * starts from the width of its content and only the spare room is split evenly.
   */
  stretch?: boolean;
};

export function Segmented<Id extends string>({
  label,
  segments,
  value,
  onChange,
  stretch = false,
}: SegmentedProps<Id>) {
  // A coarse pointer gets segments 38 high instead of 32. With the group's padding of 3 and border
  // of 1 on both sides, the control is 46 or 40 high in all.
  const { coarse } = useScreenLayout();
  return (
    <View role="radiogroup" aria-label={label} style={[styles.group, stretch && styles.stretchedGroup]}>
      {segments.map((segment) => {
        const isChecked = segment.id === value;
        return (
          <PressTarget
            key={segment.id}
            role="radio"
            aria-label={segment.label}
            aria-checked={isChecked}
            onPress={() => onChange(segment.id)}
            style={[
              styles.segment,
              { height: coarse ? 38 : 32 },
              stretch && (segments.length > MAX_EQUAL_SHARES ? styles.crowded : styles.stretched),
              isChecked && styles.checked,
            ]}
          >
            {(state) => (
              <SegmentFace
                segment={segment}
                color={isChecked || isActive(state) ? colors.fg : colors.muted}
              />
            )}
          </PressTarget>
        );
      })}
    </View>
  );
}

/**
 * The colour comes in as a prop because the pressed state is known only inside the render function
 * of `PressTarget`.
 */
function SegmentFace({ segment, color }: { segment: Segment; color: string }) {
  return (
    <>
      {segment.icon && <Icon name={segment.icon} size={16} color={color} />}
      <Text numberOfLines={1} style={[styles.label, { color }]}>
        {segment.label}
      </Text>
    </>
  );
}

const styles = StyleSheet.create({
  group: {
    ...frosted(glass.thin),
    flexDirection: 'row',
    alignSelf: 'flex-start',
    maxWidth: '100%',
    padding: 3,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: glass.thin.border,
  },
  stretchedGroup: { alignSelf: 'stretch' },
  segment: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 14,
    borderRadius: radius.pill,
  },
  // In an equal share, a centred label needs the room more than the padding.
  stretched: { flex: 1, paddingHorizontal: 4 },
  crowded: { flexGrow: 1, paddingHorizontal: 3 },
  checked: { backgroundColor: 'rgba(255, 255, 255, 0.16)', boxShadow: '0 1px 2px rgba(0, 0, 0, 0.25)' },
  label: { flexShrink: 1, fontSize: 13.5 },
});

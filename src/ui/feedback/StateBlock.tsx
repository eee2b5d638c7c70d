/*
 * Centres a picture, a heading and optional text and buttons in a column at most 440 wide. On a
 * page the picture is the scene that `illustrationFor` finds for the icon, or the icon in a disc
 * if there is none. On stage it is the disc in any case, with the stage's colours and the `alert`
 * role.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { IconName } from '@/ui/icons/glyphs';
import { Icon } from '@/ui/icons/Icon';
import { Illustration } from '@/ui/icons/Illustration';
import { illustrationFor } from '@/ui/icons/scenes';
import { useIsLow } from '@/ui/layers/useIsLow';
import { Text } from '@/ui/text/Text';
import { displayBold, evenLines } from '@/ui/text/text-styles';
import { colors, stage } from '@/ui/tokens/colors';

/** In landscape, a full-size scene would push the buttons under the dock. */
const LOW_SCENE_WIDTH = 100;

type StateBlockProps = {
  icon: IconName;
  title: string;
  text?: string;
  /**
   * Laid out in a centred row that wraps, so several buttons can be passed in a fragment.
   */
  actions?: ReactNode;
  onStage?: boolean;
  /**
   * Follows the title on screen only: the heading's `aria-label` stays the bare title, so a screen
   * reader doesn't spell out the emoji.
   */
  emoji?: string | null;
};

const ON_PAGE = { title: colors.fg, text: colors.muted, disc: colors.raised };
/**
 * The last two digits are alpha: the text is 80 % opaque (`CC` is 204 / 255) and the disc about 10
 * %, so what lies behind shows through.
 */
const ON_STAGE = { title: stage.fg, text: '#F3F5F8CC', disc: '#FFFFFF1A' };

/** The empty, error or notice state of a list or a page. */
export function StateBlock({ icon, title, text, actions, onStage = false, emoji = null }: StateBlockProps) {
  // Affects the scene's width alone; the disc keeps its 56 in a low window.
  const isLow = useIsLow();
  const look = onStage ? ON_STAGE : ON_PAGE;
  // Null leads to the disc below, so an icon without a scene needs no special case.
  const scene = onStage ? null : illustrationFor(icon);

  // An empty `text` is skipped like a missing one: an empty element would still add a gap of 10 to
  // the column.
  return (
    <View role={onStage ? 'alert' : undefined} style={styles.block}>
      {scene ? (
        <View style={styles.scene}>
          <Illustration
            name={scene}
            width={isLow ? LOW_SCENE_WIDTH : undefined}
            tone={icon === 'alert' ? 'alert' : 'accent'}
          />
        </View>
      ) : (
        <View style={[styles.disc, { backgroundColor: look.disc }]}>
          <Icon name={icon} size={26} color={look.title} />
        </View>
      )}
      <Text
        role="heading"
        aria-label={title}
        textBreakStrategy="balanced"
        style={[styles.title, { color: look.title }]}
      >
        {emoji ? `${title} ${emoji}` : title}
      </Text>
      {text ? (
        <Text textBreakStrategy="balanced" style={[styles.text, { color: look.text }]}>
          {text}
        </Text>
      ) : null}
      {actions ? <View style={styles.actions}>{actions}</View> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  block: {
    alignSelf: 'center',
    alignItems: 'center',
    gap: 10,
    width: '100%',
    maxWidth: 440,
    paddingVertical: 56,
    paddingHorizontal: 24,
  },
  scene: { marginBottom: 4 },
  disc: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 56,
    height: 56,
    borderRadius: 28,
    marginBottom: 6,
  },
  title: {
    ...evenLines,
    maxWidth: '100%',
    ...displayBold,
    fontSize: 24,
    letterSpacing: -0.24,
    textAlign: 'center',
  },
  text: { ...evenLines, maxWidth: '100%', fontSize: 14.5, lineHeight: 21, textAlign: 'center' },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    alignItems: 'center',
    gap: 10,
    maxWidth: '100%',
    marginTop: 10,
  },
});

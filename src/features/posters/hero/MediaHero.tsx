/*
 * Lays out the panel in layers: artwork at the back, two scrims over it, then the texts and
 * buttons, with the dots of an enclosing rotating hero in the corner. One palette colours both the
 * panel's ground and the ambient backdrop of the page. Being covered by another page gives up that
 * backdrop and pauses the artwork. The skeleton shares the panel's height rule, so that one can
 * replace the other.
 */
import { StyleSheet, View } from 'react-native';
import { Tag } from '@/features/posters/Tag';
import { useIsCovered } from '@/state';
import {
  Button,
  cq,
  displayBold,
  fluid,
  gradient,
  type IconName,
  KenBurnsImage,
  Skeleton,
  shape,
  space,
  stage,
  T,
  Text,
  useAmbient,
  useHeroPalette,
  useScreenLayout,
} from '@/ui';
import { tagsOf } from './hero-rules';
import { ListButton, type ListItem } from './ListButton';
import { useHeroPager } from './RotatingHero';

const COMPACT_TITLE_SIZE = 32;

type MediaHeroProps = {
  /**
   * Null leaves the palette's gradient as the only picture.
   */
  imageUrl: string | null;
  title: string;
  /** Its pieces, separated by "·", become tags. */
  eyebrow: string;
  description: string | null;
  primaryLabel: string;
  /**
   * Left out, it becomes the play icon; null gives a button without an icon.
   */
  primaryIcon?: IconName | null;
  onPrimary: () => void;
  /**
   * Needs `onSecondary` as well: either one alone draws no button.
   */
  secondaryLabel?: string;
  onSecondary?: () => void;
  listItem?: ListItem;
};

/** The large artwork panel that heads a page. */
export function MediaHero(props: MediaHeroProps) {
  const { imageUrl, title, eyebrow, description } = props;
  const { compact, width, pad } = useScreenLayout();
  const { surface, wash, ambient } = useHeroPalette(imageUrl, title);
  const pager = useHeroPager();
  // A covered page stays mounted, and must leave the backdrop to the one in front.
  const isCovered = useIsCovered();
  useAmbient(isCovered ? null : ambient);

  // A minimum and not a fixed height, so that long texts can stretch the panel instead of being
  // cut off.
  const minHeight = heroHeight(width, compact);
  const fontSize = compact ? COMPACT_TITLE_SIZE : fluid.heroTitle(width);
  // Lines this close cut off accents and the tails of letters at the edges of the text.
  const overhang = Math.ceil(fontSize * 0.16);
  // The negative margin cancels the padding: the text gets more room to draw in, while its
  // neighbours stay where they were. At a size of 32, the overhang is 5.12 rounded up to 6, the
  // line height 33.6 rounded to 34, and the letter spacing -0.8.
  const titleSize = {
    fontSize,
    lineHeight: Math.round(fontSize * 1.05),
    letterSpacing: -0.025 * fontSize,
    marginVertical: -overhang,
    paddingVertical: overhang,
  };
  // Repeats are dropped after this cut, because the text of a tag is also its key. On a compact
  // screen "A · A · B · C" therefore shows just A and B.
  const tags = tagsOf(eyebrow, compact ? 3 : 4);

  return (
    <View
      style={[styles.panel, { minHeight, marginHorizontal: pad, backgroundColor: surface }, gradient(wash)]}
    >
      {imageUrl ? <KenBurnsImage key={imageUrl} uri={imageUrl} seed={title} paused={isCovered} /> : null}
      <View style={[styles.scrim, styles.leftScrim]} />
      <View style={[styles.scrim, styles.bottomScrim]} />
      <View style={[styles.texts, compact && styles.compactTexts]}>
        {tags.length > 0 && (
          <View style={styles.tags}>
            {[...new Set(tags)].map((tag) => (
              <Tag key={tag} label={tag} />
            ))}
          </View>
        )}
        <Text role="heading" numberOfLines={3} style={[styles.title, titleSize]}>
          {title}
        </Text>
        {description ? (
          <T numberOfLines={3} color={stage.fg} style={styles.description}>
            {description}
          </T>
        ) : null}
        <Actions {...props} />
      </View>
      {pager ? <View style={[styles.pager, compact && styles.compactPager]}>{pager}</View> : null}
    </View>
  );
}

/**
 * Has the panel's margins and minimum height, so a panel that needs no more height can take its
 * place without moving what follows.
 */
export function HeroSkeleton() {
  const { compact, width, pad } = useScreenLayout();
  return (
    <View style={{ marginHorizontal: pad }}>
      <Skeleton width="100%" height={heroHeight(width, compact)} rounded={shape.panel} />
    </View>
  );
}

/**
 * The list button is keyed by the title's id. Without that, the next slide's button would inherit
 * the tick of the one before.
 */
function Actions(props: MediaHeroProps) {
  const { primaryLabel, primaryIcon = 'play', onPrimary, secondaryLabel, onSecondary, listItem } = props;
  const button = useScreenLayout().compact && styles.compactButton;
  return (
    <View style={styles.actions}>
      <Button
        onStage
        variant="light"
        icon={primaryIcon ?? undefined}
        label={primaryLabel}
        style={button}
        onPress={() => onPrimary()}
      />
      <View style={styles.others}>
        {secondaryLabel && onSecondary ? (
          <Button
            onStage
            variant="ghost"
            label={secondaryLabel}
            style={button}
            onPress={() => onSecondary()}
          />
        ) : null}
        {listItem && <ListButton key={listItem.id} kind={listItem.kind} id={listItem.id} />}
      </View>
    </View>
  );
}

/**
 * The panel and its skeleton both call this, which keeps their heights equal.
 */
function heroHeight(width: number, isCompact: boolean): number {
  return Math.round(isCompact ? cq(width, 0, 112, 520) : cq(width, 320, 38, 500));
}

/**
 * The colour of the tags' ground, with its opacity left open. It must be defined before the
 * styles, which call it as the module loads.
 */
const shade = (opacity: number) => `rgba(5, 8, 12, ${opacity})`;

/** Keeps the texts readable where they reach above the scrim, onto bright artwork. */
const HALO = { textShadowColor: shade(0.7), textShadowRadius: 10 };

/**
 * The scrims lie outside the layout and let touches through, so the texts alone are pushed to the
 * bottom edge. On a compact screen the dots reach 6 + 22 = 28 up from the bottom, which fits in
 * the 34 of padding below the buttons.
 */
const styles = StyleSheet.create({
  panel: { justifyContent: 'flex-end', overflow: 'hidden', borderRadius: shape.panel },
  scrim: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  leftScrim: gradient(`linear-gradient(to right, ${shade(0.62)} 0%, ${shade(0)} 62%)`),
  bottomScrim: gradient(
    `linear-gradient(to top, ${shade(0.94)} 0%, ${shade(0.6)} 32%, ${shade(0.08)} 68%, ${shade(0)} 100%)`,
  ),
  texts: { gap: space.s3, maxWidth: 600, padding: 32 },
  // Often there is only a poster, whose own title would show through these texts.
  compactTexts: {
    gap: 10,
    padding: 18,
    paddingTop: 34,
    paddingBottom: 34,
    ...gradient(`linear-gradient(to top, ${shade(0.92)} 0%, ${shade(0.92)} 55%, ${shade(0)} 100%)`),
  },
  tags: { flexDirection: 'row', gap: 6 },
  title: { ...HALO, ...displayBold, color: stage.white },
  description: { ...HALO, fontSize: 14.5, lineHeight: 20, opacity: 0.92 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s2, marginTop: 6 },
  // They go to a second line together.
  others: { flexDirection: 'row', alignItems: 'center', gap: space.s2 },
  compactButton: { paddingHorizontal: space.s4 },
  pager: { position: 'absolute', right: 20, bottom: 20 },
  compactPager: { right: 12, bottom: 6 },
});

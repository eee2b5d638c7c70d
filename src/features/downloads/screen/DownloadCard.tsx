/*
 * Draws one download as a card: a pressable area with picture and texts, and a row of buttons
 * under it. All it shows comes from the prepared `face`, the buttons by way of `cardButtons`, so
 * the card keeps no state. Every press leaves through `onAction`, as 'open' for the main area and
 * as the button's own action otherwise, and the caller carries it out.
 */
import { StyleSheet, View } from 'react-native';
import {
  Button,
  colors,
  FallbackPicture,
  Icon,
  PressTarget,
  Progress,
  radius,
  semantic,
  shape,
  stage,
  T,
  tabular,
} from '@/ui';
import { cardButtons } from './card-buttons';
import type { CardFace } from './card-face';
import type { CardAction } from './useDownloadActions';

/**
 * `focused` changes nothing but the border's colour, to make one card stand out in the list.
 */
type DownloadCardProps = { face: CardFace; focused: boolean; onAction: (action: CardAction) => void };

/**
 * The buttons sit beside the pressable area, not inside it, so that pressing one doesn't open the
 * title as well. The area's label joins title, subtitle, status and expiry for a screen reader and
 * leaves out those that are empty; `expiryWhy` is shown but isn't part of that label.
 */
export function DownloadCard({ face, focused, onAction }: DownloadCardProps) {
  const { title, subtitle, status, statusLine, progress, expiryLine, expiryWhy, soon } = face;
  // Sets both the play badge and the spoken hint: pressing a completed download is announced as
  // starting playback, any other as opening the title's page.
  const isReady = status === 'completed';
  // A deadline that is `soon` takes the full text colour, and a heavier weight below; a distant
  // one stays muted.
  const expiryInk = soon ? colors.fg : colors.muted;

  return (
    <View style={[styles.card, focused && styles.focused]}>
      <PressTarget
        role="button"
        aria-label={[title, subtitle, statusLine, expiryLine].filter(Boolean).join(', ')}
        accessibilityHint={isReady ? 'Lance la lecture' : 'Ouvre la fiche'}
        onPress={() => onAction('open')}
        style={({ pressed }) => [styles.main, pressed && styles.pressed]}
      >
        <Thumbnail face={face} isReady={isReady} />
        <View style={styles.texts}>
          <T variant="ui" numberOfLines={2}>
            {title}
          </T>
          {subtitle ? (
            <T variant="meta" muted numberOfLines={1}>
              {subtitle}
            </T>
          ) : null}
          <T variant="smallMeta" color={status === 'failed' ? semantic.live : colors.muted} style={tabular}>
            {statusLine}
          </T>
          {progress !== null && (
            <View style={styles.progress}>
              <Progress value={progress} height={3} />
            </View>
          )}
          {expiryLine ? (
            <View style={styles.expiry}>
              <Icon name="clock" size={14} color={expiryInk} />
              <T variant="smallMeta" color={expiryInk} style={soon && styles.soon}>
                {expiryLine}
              </T>
            </View>
          ) : null}
          {expiryWhy ? (
            <T variant="smallMeta" muted>
              {expiryWhy}
            </T>
          ) : null}
        </View>
      </PressTarget>
      <View style={styles.buttons}>
        {cardButtons(face).map(({ action, spoken, selected, variant = 'line', ...look }) => (
          <Button
            key={action}
            small
            {...look}
            variant={variant}
            accessibilityLabel={spoken}
            aria-selected={selected}
            onPress={() => onAction(action)}
          />
        ))}
      </View>
    </View>
  );
}

/**
 * The nesting gives the order of preference: `artworkUri`, then `artworkUrl`, then the title as
 * text, so a card without a picture can still be told apart.
 */
function Thumbnail({ face, isReady }: { face: CardFace; isReady: boolean }) {
  const { artworkUri, artworkUrl, title } = face;
  return (
    <View style={styles.thumbnail}>
      <FallbackPicture uri={artworkUri}>
        <FallbackPicture uri={artworkUrl}>
          <T variant="smallMeta" muted numberOfLines={3} style={styles.standIn}>
            {title}
          </T>
        </FallbackPicture>
      </FallbackPicture>
      {isReady && (
        <View style={styles.playBadge}>
          <Icon name="play" size={12} color={stage.ink} />
        </View>
      )}
    </View>
  );
}

/**
 * The border is 1 wide on every card, so gaining focus recolours it without moving the content.
 * The texts take the width left beside the 64-wide picture, and the buttons wrap when a row is too
 * narrow.
 */
const styles = StyleSheet.create({
  card: {
    gap: 12,
    padding: 12,
    borderRadius: shape.card,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  focused: { borderColor: colors.fg },
  main: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  pressed: { opacity: 0.7 },
  thumbnail: {
    alignSelf: 'flex-start',
    justifyContent: 'center',
    width: 64,
    height: 92,
    overflow: 'hidden',
    borderRadius: radius.sm,
    backgroundColor: colors.raised,
  },
  standIn: { padding: 4, fontSize: 11, textAlign: 'center' },
  playBadge: {
    position: 'absolute',
    right: 4,
    bottom: 4,
    alignItems: 'center',
    justifyContent: 'center',
    width: 24,
    height: 24,
    borderRadius: radius.pill,
    backgroundColor: stage.control,
  },
  texts: { flex: 1, gap: 3 },
  progress: { marginTop: 5 },
  expiry: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  soon: { fontWeight: '600' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});

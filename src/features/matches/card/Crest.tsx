/*
 * Draws a round badge whose parts are all worked out from one diameter, `size`. The initials are
 * handed to the picture component as its children, and the badge is hidden from screen readers, so
 * whatever holds it must name the team.
 */
import { StyleSheet, View } from 'react-native';
import type { MatchSide } from '@/core/base';
import { readableOn } from '@/features/matches/colors/contrast';
import { initialsOf } from '@/features/matches/wording/labels';
import { FallbackPicture, Text } from '@/ui';

type CrestProps = { side: Pick<MatchSide, 'name' | 'abbreviation' | 'crest'>; color: string; size: number };

/**
 * Shares of the diameter: a badge of 50 has a picture of 39 and letters of 17.
 */
const PICTURE_SHARE = 0.78;
const LETTER_SHARE = 0.34;
const FULL_SIZE_LETTERS = 3;

/** A team's badge, or its initials on its colour. */
export function Crest({ side, color, size }: CrestProps) {
  const pictureSize = size * PICTURE_SHARE;
  return (
    <View aria-hidden style={[styles.centred, circle(size)]}>
      <FallbackPicture
        uri={side.crest ?? null}
        fit="contain"
        backing={<View style={[styles.plate, circle(size)]} />}
        style={{ position: 'relative', width: pictureSize, height: pictureSize }}
      >
        <Initials side={side} color={color} size={size} />
      </FallbackPicture>
    </View>
  );
}

function Initials({ side, color, size }: CrestProps) {
  const initials = initialsOf(side);
  // Up to three letters keep the full size and longer initials shrink in proportion: in a badge of
  // 50, four letters get 17 × 3/4 = 12.75. Empty initials divide by zero, and the minimum brings
  // the result back to 1.
  const fontSize = size * LETTER_SHARE * Math.min(1, FULL_SIZE_LETTERS / initials.length);
  return (
    <View style={[styles.centred, circle(size), { backgroundColor: color }]}>
      <Text
        numberOfLines={1}
        adjustsFontSizeToFit
        allowFontScaling={false}
        style={[styles.initials, { fontSize, color: readableOn(color) }]}
      >
        {initials}
      </Text>
    </View>
  );
}

const circle = (size: number) => ({ width: size, height: size, borderRadius: size / 2 });

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  plate: { position: 'absolute', backgroundColor: 'rgba(255, 255, 255, 0.14)' },
  initials: { fontWeight: '700' },
});

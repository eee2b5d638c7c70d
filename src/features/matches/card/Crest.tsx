import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { MatchSide } from '@/core/base';
import { readableOn } from '@/features/matches/colors/contrast';
import { initialsOf } from '@/features/matches/wording/labels';
import { Picture, Text } from '@/ui';

type CrestProps = { side: Pick<MatchSide, 'name' | 'abbreviation' | 'crest'>; color: string; size: number };

const PICTURE_SHARE = 0.78;
const LETTER_SHARE = 0.34;
const FULL_SIZE_LETTERS = 3;

/** A team's badge, or its initials on its colour. */
export function Crest({ side, color, size }: CrestProps) {
  // The address rather than a flag: a recycled cell goes on to show another team.
  const [failedUri, setFailedUri] = useState<string>();
  const uri = side.crest === failedUri ? undefined : side.crest;
  const circle = { width: size, height: size, borderRadius: size / 2 };

  if (uri) {
    return (
      <View aria-hidden style={[styles.crest, circle, styles.plate]}>
        <View style={{ width: size * PICTURE_SHARE, height: size * PICTURE_SHARE }}>
          <Picture uri={uri} fit="contain" onError={() => setFailedUri(uri)} />
        </View>
      </View>
    );
  }

  const initials = initialsOf(side);
  const fontSize = size * LETTER_SHARE * Math.min(1, FULL_SIZE_LETTERS / initials.length);
  return (
    <View aria-hidden style={[styles.crest, circle, { backgroundColor: color }]}>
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

const styles = StyleSheet.create({
  crest: { alignItems: 'center', justifyContent: 'center' },
  plate: { backgroundColor: 'rgba(255, 255, 255, 0.14)' },
  initials: { fontWeight: '700' },
});

/*
 * Lets the user pick the languages of the channels. The sheet keeps no state: each tap passes a
 * complete new list to `onChange`, and the ticks follow once the parent hands that list back as
 * `picked`.
 */
import { StyleSheet, View } from 'react-native';
import type { LiveLanguage } from '@/core/library';
import { languageLabel } from '@/features/languages';
import { formatCount, Sheet, space, Tile } from '@/ui';
import { toggleLanguage } from './language-rules';

type LanguageSheetProps = {
  visible: boolean;
  offered: readonly LiveLanguage[];
  /**
   * Language codes; an empty list stands for all languages, which is why the first tile clears it.
   */
  picked: readonly string[];
  onChange: (picked: readonly string[]) => void;
  onClose: () => void;
};

/**
 * A tap on a tile doesn't call `onClose`, so several languages can be picked in a row.
 */
export function LanguageSheet({ visible, offered, picked, onChange, onClose }: LanguageSheetProps) {
  return (
    <Sheet
      visible={visible}
      title="Langues des chaînes"
      sub="Choisissez-en plusieurs si votre foyer regarde dans plusieurs langues."
      onClose={onClose}
    >
      <View style={styles.tiles}>
        <Tile title="Toutes les langues" selected={picked.length === 0} onPress={() => onChange([])} />
        {offered.map(({ code, count }) => (
          <Tile
            key={code}
            multiple
            trailingCheck
            title={languageLabel(code)}
            sub={`${formatCount(count)} chaînes`}
            selected={picked.includes(code)}
            onPress={() => onChange(toggleLanguage(picked, code))}
          />
        ))}
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  tiles: { gap: space.s2 },
});

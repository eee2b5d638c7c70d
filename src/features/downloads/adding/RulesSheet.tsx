/*
 * Explains the download rules in a sheet and asks for consent before anything is added. The
 * sentences come from `rulesLines`, worked out from the current settings, and the caller decides
 * what confirming and closing do.
 */
import { StyleSheet, View } from 'react-native';
import { useDownloadsSlice } from '@/features/downloads/useDownloads';
import { Button, colors, Icon, type IconName, radius, Sheet, T } from '@/ui';
import { rulesLines } from './adding-copy';

/**
 * Matched by position with the sentences of `rulesLines`: privacy, network, pause, deletion.
 * Reordering one list without the other puts the wrong icon beside a rule; a fifth sentence would
 * get 'info'.
 */
const LINE_ICONS: readonly IconName[] = ['lock', 'wifi', 'pause', 'clock'];

type RulesSheetProps = { visible: boolean; onConfirm: () => void; onClose: () => void };

export function RulesSheet({ visible, onConfirm, onClose }: RulesSheetProps) {
  // Each sentence also serves as its row's key below, so no two may be identical.
  const lines = useDownloadsSlice(({ settings }) => rulesLines(settings));
  return (
    <Sheet
      visible={visible}
      title="Regarder sans internet"
      sub="Voici comment Ivro garde vos films et épisodes."
      onClose={onClose}
      actions={
        <>
          <Button variant="line" label="Annuler" onPress={onClose} />
          <Button icon="download" label="Compris, télécharger" onPress={onConfirm} />
        </>
      }
    >
      <View style={styles.lines}>
        {lines.map((line, index) => (
          <View key={line} style={styles.line}>
            <View style={styles.disc}>
              <Icon name={LINE_ICONS[index] ?? 'info'} size={17} />
            </View>
            <T style={styles.text}>{line}</T>
          </View>
        ))}
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  lines: { gap: 14 },
  line: { flexDirection: 'row', gap: 12 },
  disc: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 34,
    height: 34,
    borderRadius: radius.pill,
    backgroundColor: colors.fgSoft,
  },
  text: { flex: 1, alignSelf: 'center', fontSize: 14, lineHeight: 20 },
});

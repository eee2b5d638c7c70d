import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { ServiceMoreList, usePartnerBrowse } from '@/features/partners';
import { useApp } from '@/state';
import { colors, Icon, isActive, List, PressTarget, Sheet, space, T } from '@/ui';
import { type MoreEntry, moreEntries } from './more-entries';

type MoreSheetProps = { visible: boolean; onClose: () => void; sourceAlert: boolean };

export function MoreSheet({ visible, onClose, sourceAlert }: MoreSheetProps) {
  const canDownload = useApp().services.downloads.supported;
  const browse = usePartnerBrowse();

  function openService(id: string) {
    onClose();
    browse.open(id);
  }

  function open(route: string) {
    onClose();
    router.navigate(route);
  }

  return (
    <Sheet visible={visible} title="Plus" onClose={onClose}>
      <T variant="smallMeta" muted style={styles.caption}>
        Services
      </T>
      <View style={styles.services}>
        <ServiceMoreList onOpen={openService} />
      </View>
      <List>
        {moreEntries({ canDownload, sourceAlert }).map((entry) => (
          <MoreRow key={entry.to} entry={entry} onPress={() => open(entry.to)} />
        ))}
      </List>
    </Sheet>
  );
}

function MoreRow({ entry: { label, hint, icon }, onPress }: { entry: MoreEntry; onPress: () => void }) {
  return (
    <PressTarget
      role="link"
      aria-label={label}
      accessibilityHint={hint}
      onPress={onPress}
      style={(state) => [styles.row, isActive(state) && styles.activeRow]}
    >
      <Icon name={icon} />
      <T variant="ui" numberOfLines={1} style={styles.label}>
        {label}
      </T>
      {hint ? (
        <T variant="meta" muted numberOfLines={1} style={styles.hint}>
          {hint}
        </T>
      ) : null}
      <Icon name="right" size={16} color={colors.muted} />
    </PressTarget>
  );
}

const styles = StyleSheet.create({
  caption: { marginBottom: space.s2, fontWeight: '600', letterSpacing: 0.8, textTransform: 'uppercase' },
  services: { marginBottom: space.s4 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s3,
    minHeight: 54,
    paddingHorizontal: space.s4,
    outlineOffset: -2,
  },
  activeRow: { backgroundColor: colors.fgSoft },
  label: { flexGrow: 1 },
  hint: { flexShrink: 1 },
});

/*
 * Lists the services from `useRegionPartners` as rows that can be pressed, each with its mark, its
 * name and a fixed hint. A press hands the service's id to `onOpen`, and the caller decides what
 * opens.
 */
import { StyleSheet, View } from 'react-native';
import { colors, Icon, isActive, PressTarget, radius, space, T } from '@/ui';
import { ServiceMark } from './logos/ServiceLogos';
import { useRegionPartners } from './useRegion';

export function ServiceMoreList({ onOpen }: { onOpen: (id: string) => void }) {
  // With no services, the list renders empty and without a message.
  const services = useRegionPartners();
  return (
    <View role="list" aria-label="Services" style={styles.list}>
      {services.map((service) => (
        <PressTarget
          key={service.id}
          role="button"
          aria-label={`${service.name}. Ouvrir dans Ivro`}
          onPress={() => onOpen(service.id)}
          style={(state) => [styles.row, isActive(state) && styles.activeRow]}
        >
          <ServiceMark service={service} />
          <View style={styles.texts}>
            <T variant="ui" numberOfLines={1}>
              {service.name}
            </T>
            <T variant="smallMeta" muted numberOfLines={1}>
              Ouvrir dans Ivro
            </T>
          </View>
          <Icon name="right" size={16} color={colors.muted} />
        </PressTarget>
      ))}
    </View>
  );
}

/**
 * `minHeight` lets a row grow with larger text. `texts` takes the free width, which holds the
 * arrow at the right edge and makes a long name truncate instead of pushing it out.
 */
const styles = StyleSheet.create({
  list: { gap: 6 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s3,
    minHeight: 54,
    paddingHorizontal: space.s3,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.raised,
  },
  activeRow: { backgroundColor: colors.guideNow },
  texts: { flex: 1 },
});

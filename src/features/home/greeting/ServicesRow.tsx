/*
 * Lists the region's partner services as a horizontal row of pills under a section header.
 * Pressing one passes its id to the partner browser's open function.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { ServiceMark, usePartnerBrowse, useRegionPartners } from '@/features/partners';
import {
  colors,
  isActive,
  PressTarget,
  SectionHeader,
  shape,
  stage,
  T,
  useScreenLayout,
  useSectionGap,
} from '@/ui';

export function ServicesRow() {
  const { pad } = useScreenLayout();
  const marginTop = useSectionGap();
  const partners = useRegionPartners();
  const { open } = usePartnerBrowse();
  // Comes after the hooks, which must run on every render. With no partners the header and the
  // section gap go too, as the margin belongs to this view.
  if (partners.length === 0) return null;

  // The side padding is on the scrolled content, not on the ScrollView: the first pill starts at
  // the page's margin, yet the pills can scroll up to the edge of the row.
  return (
    <View style={{ marginTop }}>
      <SectionHeader title="Services" why="ouverts dans Ivro" />
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={[styles.row, { paddingHorizontal: pad }]}
      >
        {partners.map((service) => (
          <PressTarget
            key={service.id}
            role="button"
            aria-label={service.name}
            accessibilityHint="Ouvrir dans Ivro"
            onPress={() => open(service.id)}
            style={(state) => [styles.pill, isActive(state) && styles.active]}
          >
            <ServiceMark service={service} size="md" />
            <T variant="ui" numberOfLines={1}>
              {service.name}
            </T>
          </PressTarget>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { gap: 10 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    height: 52,
    paddingLeft: 10,
    paddingRight: 16,
    borderRadius: shape.card,
    borderWidth: 1,
    borderColor: stage.border,
    backgroundColor: colors.fgSoft,
  },
  active: { backgroundColor: colors.fgSoft2 },
});

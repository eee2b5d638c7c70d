/*
 * Presents one partner service, found by its id, with a tinted hero, its description and two
 * buttons. `ServiceScreen` does the lookup and keeps the back button in both outcomes, so
 * `ServiceHub` can count on a real service. Opening goes through the partner browser's context, so
 * the screen must be rendered inside `PartnerBrowseProvider`.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { BackButton } from '@/features/page';
import {
  Button,
  colors,
  displayBold,
  fluid,
  gradient,
  Screen,
  StateBlock,
  shape,
  space,
  T,
  useScreenLayout,
} from '@/ui';
import { usePartnerBrowse } from './browser/PartnerBrowseProvider';
import { ServiceMark, ServiceWord } from './logos/ServiceLogos';
import { type DrawnTone, type PartnerService, partnerById } from './partner-services';

/**
 * The `Record` type demands a colour for each `DrawnTone`, so a new tone does not compile until it
 * has one here.
 */
const HERO_COLORS: Record<DrawnTone, string> = { netflix: '#1A0507', prime: '#071018', canal: '#1D2126' };

export function ServiceScreen({ id }: { id: string }) {
  const { pad } = useScreenLayout();
  // The id may match no service. The screen then shows a message instead of the hub.
  const service = partnerById(id);
  return (
    <Screen>
      <BackButton parent="/" style={{ marginLeft: pad - 10 }} />
      {service ? (
        <View style={{ paddingHorizontal: pad }}>
          <ServiceHub service={service} />
        </View>
      ) : (
        <StateBlock
          icon="alert"
          title="Ce service n’est pas disponible."
          text="Revenez à votre bibliothèque."
        />
      )}
    </Screen>
  );
}

function ServiceHub({ service }: { service: PartnerService }) {
  const { open } = usePartnerBrowse();
  const fontSize = fluid.pageTitle(useScreenLayout().width);
  // A service with the tone `brand` brings its own background, or gets a dark default when it has
  // none. Ruling that tone out first is what lets the others index `HERO_COLORS`.
  const tint = service.tone === 'brand' ? (service.brand?.bg ?? '#15191E') : HERO_COLORS[service.tone];

  // The tint fades into the surface colour by 70 % of the way. The title's line height follows its
  // size: 30 gives 36.
  return (
    <View style={styles.hub}>
      <View style={[styles.hero, gradient(`linear-gradient(161deg, ${tint} 0%, ${colors.surface} 70%)`)]}>
        <ServiceMark service={service} size="lg" />
        <ServiceWord service={service} />
      </View>
      <T role="heading" style={[styles.title, { fontSize, lineHeight: Math.round(fontSize * 1.2) }]}>
        {service.name}
      </T>
      <T muted>{service.blurb}</T>
      <T muted>Le service s’ouvre dans Ivro. Votre bibliothèque IPTV reste ici, intacte.</T>
      <View style={styles.actions}>
        <Button label="Ouvrir dans Ivro" onPress={() => open(service.id)} />
        <Button variant="line" label="Gérer mes sources" onPress={() => router.navigate('/sources')} />
      </View>
    </View>
  );
}

/**
 * The hub fills a narrow screen and stops at 520 on a wide one, where it is centred. The buttons
 * wrap when they do not fit side by side.
 */
const styles = StyleSheet.create({
  hub: { alignSelf: 'center', gap: space.s3, width: '100%', maxWidth: 520, marginTop: space.s2 },
  hero: {
    alignItems: 'flex-start',
    gap: 28,
    overflow: 'hidden',
    padding: 24,
    borderRadius: shape.panel,
    borderWidth: 1,
    borderColor: colors.border,
  },
  title: { marginTop: space.s2, ...displayBold },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginTop: space.s2 },
});

/*
 * Draws one row: an icon in a tinted disc, a title over a subtitle, and an arrow that hints at
 * something to open. It handles no press and sets no role.
 */
import { StyleSheet, View } from 'react-native';
import { colors, Icon, type IconName, panelLook, shape, space, T } from '@/ui';

type PromptCardProps = { icon: IconName; title: string; sub: string };

/** The content of a card that opens a sheet of ideas. The caller wraps it in a button. */
export function PromptCard({ icon, title, sub }: PromptCardProps) {
  return (
    <View style={styles.card}>
      <View style={styles.disc}>
        <Icon name={icon} size={22} color={colors.accent} />
      </View>
      <View style={styles.texts}>
        <T variant="ui" style={styles.title}>
          {title}
        </T>
        <T variant="meta" muted>
          {sub}
        </T>
      </View>
      <Icon name="right" size={18} color={colors.muted} />
    </View>
  );
}

/**
 * The texts take the width left between the disc and the arrow, which keeps the arrow at the right
 * edge. The 22 icon centred in the 44 disc has 11 around it.
 */
const styles = StyleSheet.create({
  card: {
    ...panelLook,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s3,
    padding: 14,
    borderRadius: shape.card,
  },
  disc: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 44,
    height: 44,
    borderRadius: shape.thumb,
    backgroundColor: colors.accentSoft,
  },
  texts: { flex: 1, gap: 3 },
  title: { fontSize: 15.5 },
});

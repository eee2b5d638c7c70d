import {
  createContext,
  type ReactNode,
  useContext,
  useId,
  useLayoutEffect,
  useState,
  useSyncExternalStore,
} from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { z } from '@/ui/tokens/metrics';
import { LayerStack } from './layer-stack';
import { clipped, coveredProps, takeFocus } from './modal-focus';

const StackContext = createContext<LayerStack | null>(null);

/**
 * Renders its children, and over them every open `Layer`. A layer's content reads the contexts around this
 * provider, not those around its `Layer`: mount it inside the app's providers, the toasts' among them.
 */
export function LayerProvider({ children }: { children: ReactNode }) {
  const [stack] = useState(() => new LayerStack());
  const entries = useSyncExternalStore(stack.subscribe, stack.getSnapshot);
  const topModal = entries.map(({ isModal }) => isModal).lastIndexOf(true);

  return (
    <StackContext value={stack}>
      <Level isCovered={topModal >= 0} style={styles.ground}>
        {children}
      </Level>
      {entries.map(({ id, content }, index) => (
        <Level key={id} isCovered={index < topModal} style={styles.layer}>
          {content}
        </Level>
      ))}
    </StackContext>
  );
}

type LayerProps = {
  level?: number;
  /** Puts all that lies below out of reach of fingers, of the keyboard and of screen readers. */
  isModal?: boolean;
  children: ReactNode;
};

/** Renders its children over the whole window, like a portal. Touches pass through where it is empty. */
export function Layer({ level = z.scrim, isModal = false, children }: LayerProps) {
  const stack = useContext(StackContext);
  if (!stack) throw new Error('Layer outside LayerProvider');
  const id = useId();

  useLayoutEffect(() => (isModal ? takeFocus() : undefined), [isModal]);
  useLayoutEffect(
    () => stack.put({ id, level, isModal, content: children }),
    [stack, id, level, isModal, children],
  );
  useLayoutEffect(() => () => stack.remove(id), [stack, id]);

  return null;
}

function Level({
  isCovered,
  style,
  children,
}: {
  isCovered: boolean;
  style: ViewStyle;
  children: ReactNode;
}) {
  return (
    <View collapsable={false} style={[style, isCovered && styles.covered]} {...coveredProps(isCovered)}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  ground: { flex: 1 },
  layer: { ...StyleSheet.absoluteFill, ...clipped, pointerEvents: 'box-none' },
  // Android's gesture handlers ignore a transparent press target, such as the one over a sheet's scrim.
  covered: { pointerEvents: 'none' },
});

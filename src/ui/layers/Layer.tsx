import {
  createContext,
  type ReactNode,
  useContext,
  useId,
  useLayoutEffect,
  useState,
  useSyncExternalStore,
} from 'react';
import { StyleSheet, View } from 'react-native';
import { z } from '@/ui/tokens/metrics';
import { LayerStack } from './layer-stack';
import { coveredProps, takeFocus } from './modal-focus';

const StackContext = createContext<LayerStack | null>(null);

/**
 * Draws its children, and over them every open `Layer`. A layer's content reads the contexts around this
 * provider, not those around its `Layer`: mount it inside the app's providers, the toasts' among them.
 */
export function LayerProvider({ children }: { children: ReactNode }) {
  const [stack] = useState(() => new LayerStack());
  const entries = useSyncExternalStore(stack.subscribe, stack.getSnapshot);
  const topModal = entries.map(({ isModal }) => isModal).lastIndexOf(true);

  return (
    <StackContext value={stack}>
      <View collapsable={false} style={styles.ground} {...coveredProps(topModal >= 0)}>
        {children}
      </View>
      {entries.map(({ id, content }, index) => (
        <View key={id} collapsable={false} style={styles.layer} {...coveredProps(index < topModal)}>
          {content}
        </View>
      ))}
    </StackContext>
  );
}

type LayerProps = {
  level?: number;
  /** Puts all that lies below out of reach of the keyboard and of screen readers. */
  isModal?: boolean;
  children: ReactNode;
};

/** Lifts its children out of their place, over the whole window. Touches pass through where nothing is drawn. */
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

const styles = StyleSheet.create({
  ground: { flex: 1 },
  layer: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'box-none' },
});

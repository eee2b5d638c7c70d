import { createContext, useCallback, useContext, useMemo, useState } from 'react';
import { ListCell, type ListCellProps } from './ListCell';

type CardHeight = { tallest: number; report: (height: number) => void };

export const CardHeightContext = createContext<CardHeight>({ tallest: 0, report: () => undefined });

/**
 * The height of the highest card that a rail has held at its present card width. The list under it has a rule of
 * its own, which goes wrong when cards change places: they become uneven, or are cut.
 */
export function useCardHeight(itemWidth: number): CardHeight {
  const [card, setCard] = useState({ itemWidth, tallest: 0 });
  if (card.itemWidth !== itemWidth) setCard({ itemWidth, tallest: 0 });
  const report = useCallback(
    (height: number) => setCard((last) => (height > last.tallest ? { ...last, tallest: height } : last)),
    [],
  );
  return useMemo(() => ({ tallest: card.tallest, report }), [card.tallest, report]);
}

/** As high as the rail's highest card. It reads that from a context, so that its card doesn't re-render. */
export function RailCell({ style, onLayout, ...cell }: ListCellProps) {
  const { tallest, report } = useContext(CardHeightContext);
  return (
    <ListCell
      {...cell}
      style={[style, { minHeight: tallest }]}
      onLayout={(event) => {
        report(event.nativeEvent.layout.height);
        onLayout?.(event);
      }}
    />
  );
}

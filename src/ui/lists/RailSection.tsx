/*
 * Puts a section header over a PagedRail and gives that rail the spacing, snapping and render
 * limits of a section. The title serves twice, as the heading and as the rail's accessible label.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { SectionHeader } from '@/ui/layout/SectionHeader';
import { useSectionGap } from '@/ui/layout/useSectionGap';
import { rhythm } from '@/ui/tokens/metrics';
import { PagedRail, type PagedRailProps } from './PagedRail';

type RailSectionProps<Item> = Pick<
  PagedRailProps<Item>,
  'data' | 'keyExtractor' | 'renderItem' | 'itemWidth'
> &
  Partial<Pick<PagedRailProps<Item>, 'gap' | 'snap'>> & {
    title: string;
    why?: string;
    more?: ReactNode;
    top?: number;
  };

/** A titled rail of cards. With no card it renders nothing, not even its title. */
export function RailSection<Item>(props: RailSectionProps<Item>) {
  // What is left in rail belongs to PagedRail alone. It is spread after the defaults below, so a
  // caller's gap or snap wins.
  const { title, why, more, top, ...rail } = props;
  const marginTop = useSectionGap(top);
  // Must stay below the hook: a rail that goes from empty to filled would otherwise change the
  // number of hooks called.
  if (rail.data.length === 0) return null;

  return (
    <View style={{ marginTop }}>
      <SectionHeader title={title} why={why} more={more} />
      <PagedRail
        label={title}
        gap={rhythm.railGap}
        padTop={4}
        padBottom={10}
        snap
        initialNumToRender={6}
        windowSize={5}
        {...rail}
      />
    </View>
  );
}

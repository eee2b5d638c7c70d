import type { ReactNode } from 'react';
import { View } from 'react-native';
import { PagedRail, type PagedRailProps, rhythm, SectionHeader, useScreenLayout } from '@/ui';

const SECTION_GAP_COMPACT = 24;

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
  const { title, why, more, top, ...rail } = props;
  const marginTop = useSectionGap(top);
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

/** The room above a section of a page. */
export function useSectionGap(top: number = rhythm.section): number {
  return useScreenLayout().compact ? Math.min(top, SECTION_GAP_COMPACT) : top;
}

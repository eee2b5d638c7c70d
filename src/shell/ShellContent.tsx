import { useState } from 'react';
import { ContentInsetsProvider, space, useContentInsets } from '@/ui';
import { bannerTop } from './banners/BannerCard';
import { ImportBanner } from './banners/ImportBanner';
import { OfflineBanner } from './banners/OfflineBanner';
import { Screens } from './routing/Screens';

// Created once, so that a re-render of its surroundings doesn't re-render the navigator.
const SCREENS = <Screens />;

/** The screens and the banners over them. Pages start below a banner, which would hide their title and buttons. */
export function ShellContent() {
  const insets = useContentInsets();
  const [bannerHeight, setBannerHeight] = useState(0);
  const top = bannerHeight > 0 ? bannerTop(insets.top) + bannerHeight + space.s3 : insets.top;

  return (
    <>
      <ContentInsetsProvider value={{ ...insets, top }}>{SCREENS}</ContentInsetsProvider>
      <ImportBanner onHeight={setBannerHeight} />
      <OfflineBanner onHeight={setBannerHeight} />
    </>
  );
}

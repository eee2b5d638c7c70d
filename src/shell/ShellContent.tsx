import { useState } from 'react';
import { useOnline } from '@/state';
import { ContentInsetsProvider, space, useContentInsets } from '@/ui';
import { bannerTop } from './banners/BannerCard';
import { ImportBanner } from './banners/ImportBanner';
import { OfflineBanner } from './banners/OfflineBanner';
import { Screens } from './routing/Screens';

// Created once, so that a re-render of its surroundings doesn't re-render the navigator.
const SCREENS = <Screens />;

/** The screens and the banners over them. Offline, pages start lower: the banner would hide their head's buttons. */
export function ShellContent() {
  const insets = useContentInsets();
  const isOnline = useOnline();
  const [bannerHeight, setBannerHeight] = useState(0);
  const top = isOnline ? insets.top : bannerTop(insets.top) + bannerHeight + space.s3;

  return (
    <>
      <ContentInsetsProvider value={{ ...insets, top }}>{SCREENS}</ContentInsetsProvider>
      <ImportBanner />
      <OfflineBanner onHeight={setBannerHeight} />
    </>
  );
}

import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Picture } from './Picture';
import type { PictureProps } from './Picture.types';

type FallbackPictureProps = Pick<PictureProps, 'fit' | 'style'> & {
  uri: string | null;
  /** Shown under the picture, and never without it. */
  backing?: ReactNode;
  /** Shown over the picture, and never without it. */
  cover?: ReactNode;
  /** Shown when there is no picture, and in place of one that failed until it loads after all. */
  children?: ReactNode;
};

export function FallbackPicture({ uri, backing, cover, children, style, ...look }: FallbackPictureProps) {
  // The address rather than a flag: a recycled cell goes on to show other pictures.
  const [failedUri, setFailedUri] = useState<string | null>(null);
  if (!uri) return children;
  const hasFailed = uri === failedUri;
  return (
    <>
      {!hasFailed && backing}
      {/* One that failed stays, unseen: it tries again by itself when the network returns. */}
      <Picture
        {...look}
        uri={uri}
        onLoad={() => setFailedUri(null)}
        onError={() => setFailedUri(uri)}
        style={[style, hasFailed && styles.failed]}
      />
      {hasFailed ? children : cover}
    </>
  );
}

const styles = StyleSheet.create({
  // Not `display: none`: Android's image library drops the request of a picture without a size.
  failed: { position: 'absolute', opacity: 0 },
});

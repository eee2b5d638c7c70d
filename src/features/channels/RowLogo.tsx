import type { DecoratedChannel } from '@/core/library';
import { ChannelLogo, MEDIA_ROW_THUMB, radius } from '@/ui';

/** A channel's logo at the head of a `MediaRow`. */
export function RowLogo({ channel: { name, logoUrl } }: { channel: DecoratedChannel }) {
  return <ChannelLogo {...MEDIA_ROW_THUMB} name={name} logoUrl={logoUrl} base={13} rounded={radius.sm} />;
}

export { ChannelCard } from './ChannelCard';
export { ChannelRail } from './ChannelRail';
export { onAirLine } from './channel-copy';

export { LiveDot } from './LiveDot';
export { OnAirRail } from './OnAirRail';
export { onAirSlot } from './on-air-slot';
export { openChannelSheet } from './open-channel-sheet';
export { RowLogo } from './RowLogo';
export { SurpriseButton } from './SurpriseButton';
export { ChannelSheet } from './sheet/ChannelSheet';
export { TonightRail } from './TonightRail';
export { type ChannelInfo, useChannelInfo } from './useChannelInfo';
export { type StartReplay, useReplay } from './useReplay';
export { variantTitle } from './variant-title';

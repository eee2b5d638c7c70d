export { openChannelSheet } from './open-channel-sheet';
export { type ChannelInfo, useChannelInfo } from './useChannelInfo';
export { variantTitle } from './variant-title';

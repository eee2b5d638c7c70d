export { PartnerBrowseProvider, usePartnerBrowse } from './browser/PartnerBrowseProvider';
export { partnerHost } from './browser/partner-navigation';
export { ServiceBrowse } from './browser/ServiceBrowse';
export { WebFailure, WebStage } from './browser/WebStage';
export { WebBar, WebWindow } from './browser/WebWindow';
export { ServiceMark } from './logos/ServiceLogos';

export { ServiceMoreList } from './ServiceMoreList';
export { ServiceScreen } from './ServiceScreen';
export { useRegion, useRegionPartners, useRegionProfile } from './useRegion';

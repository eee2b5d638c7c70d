export type { CloudFault } from './faults';
export { SAMPLE_ROOM_CODE } from './picks/friends';
export type { CloudRequest } from './route';
export { type Cloud, type CloudOptions, startCloud } from './server';
export { CLOUD_WEB_HOSTS } from './web/sites';

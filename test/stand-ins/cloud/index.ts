export type { CloudFault } from './faults';
export type { CloudRequest } from './route';
export { type Cloud, type CloudOptions, startCloud } from './server';

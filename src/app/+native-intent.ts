export { redirectSystemPath } from '@/state';

export { SalonHost, useIsSalonOpen } from './SalonHost';

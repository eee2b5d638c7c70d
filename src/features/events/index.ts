export { useEvents } from './useEvents';
export { useEventsSettings } from './useEventsSettings';

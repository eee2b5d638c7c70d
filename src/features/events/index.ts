export { EvenementDetail } from './EvenementDetail';
export { Evenements } from './Evenements';
export { EventsHome } from './EventsHome';
export { EVENTS_TITLE } from './event-copy';
export { PlacePicker } from './PlacePicker';
export { useEventsSettings } from './useEventsSettings';

export { openPerson } from './credits/open-person';
export { personSummary } from './credits/people';

export { AI_DISCLOSURE, connectionLabel, usageSummary } from './assistant-copy';

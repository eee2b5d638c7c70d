export { AssistantEntry } from './ask/AssistantEntry';
export { AI_DISCLOSURE, connectionLabel, usageSummary } from './assistant-copy';
export { MoodHomeCard } from './mood/MoodHomeCard';

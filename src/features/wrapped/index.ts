export { askedYear } from './story-rules';
export { WrappedStory } from './WrappedStory';

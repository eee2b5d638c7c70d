import { yieldToEventLoop } from '@/core/base';
import type * as Phone from './yield-turn';

// A browser keeps idle callbacks waiting for as long as it draws an animation.
export const yieldTurn: typeof Phone.yieldTurn = yieldToEventLoop;

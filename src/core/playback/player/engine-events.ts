/*
 * Fixes the shared emitter to engine events and adds nothing else.
 */
import { Emitter } from '@/core/base';
import type { EngineEvent } from './engine';

export class EngineEvents extends Emitter<EngineEvent> {}

/*
 * Turns raw device facts and log records into French text for the diagnostic panel. It holds no
 * state and does no reading of its own.
 */
import type { LogLevel, LogRecord } from '@/core/base';
import type { EngineCapabilities } from '@/core/playback';
import type { FormFactor } from '@/platform';
import { formatCount, hhmm } from '@/ui';

/**
 * As a Record, it stops compiling when a form factor has no label.
 */
const DEVICE_LABELS: Record<FormFactor, string> = { android: 'Android' };
const LEVEL_LABELS: Record<LogLevel, string> = {
  debug: 'Détail',
  info: 'Info',
  warn: 'Attention',
  error: 'Erreur',
};

export type DiagnosticFacts = EngineCapabilities & {
  formFactor: FormFactor;
  sources: number;
  channels: number;
};

export function diagnosticRows(facts: DiagnosticFacts): [label: string, value: string][] {
  // `hevc` has three answers, so "unknown" is dealt with before the yes or no.
  return [
    ['Lecteur', 'Lecteur de l’appareil'],
    ['Formats lus', facts.containers.join(', ').toUpperCase()],
    ['Vidéos haute efficacité (4K)', facts.hevc === 'unknown' ? 'à vérifier' : yesOrNo(facts.hevc)],
    ['Image dans l’image', yesOrNo(facts.pictureInPicture)],
    ['Accès aux sources protégées', yesOrNo(facts.customHeaders)],
    ['Appareil', DEVICE_LABELS[facts.formFactor]],
    ['Sources', formatCount(facts.sources)],
    ['Chaînes visibles', formatCount(facts.channels)],
  ];
}

/**
 * A warning from scope `sync`, event `late`, fields `{ n: 2 }` ends in `Attention · sync · late
 * {"n":2}`.
 */
export function logLine({ at, level, scope, event, fields }: LogRecord): string {
  return `${hhmm(at)} · ${LEVEL_LABELS[level]} · ${scope} · ${event} ${JSON.stringify(fields)}`;
}

function yesOrNo(isTrue: boolean): string {
  return isTrue ? 'oui' : 'non';
}

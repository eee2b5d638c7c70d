/*
 * Builds the flat list of starter interests from runs of labels that share a kind. The order of
 * the runs is data too: a kind may come back in a later run, which ranks those labels below
 * everything before them.
 */
import type { InterestKind } from '@/core/store';

/** What is offered before anything is typed, in this order. */
export const PRESETS: readonly { kind: InterestKind; label: string }[] = [
  ...presets('competition', 'Ligue des champions', 'Ligue 1', 'Liga'),
  ...presets('team', 'PSG', 'Real Madrid', 'Barcelone'),
  ...presets('competition', 'Premier League', 'Serie A', 'Bundesliga'),
  ...presets('team', 'OM', 'OL', 'Bayern Munich', 'Manchester City', 'Liverpool', 'Arsenal', 'Juventus'),
  ...presets('team', 'Monaco', 'Lille'),
  ...presets('competition', 'Coupe du monde'),
  ...presets('genre', 'Comédie', 'Romance', 'Thriller', 'Action', 'Horreur', 'Science-fiction', 'Drame'),
  ...presets('genre', 'Policier', 'Documentaire', 'Films +18', 'Sensuel', 'Érotique'),
];

/**
 * A hoisted declaration: PRESETS calls it while the module loads, before this line is reached,
 * where a const arrow would throw.
 */
function presets(kind: InterestKind, ...labels: string[]) {
  return labels.map((label) => ({ kind, label }));
}

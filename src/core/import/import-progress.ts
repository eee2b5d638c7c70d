export const IMPORT_STAGES = ['download', 'parse', 'normalize', 'dedup', 'index', 'epg', 'done'] as const;

export type ImportStage = (typeof IMPORT_STAGES)[number];

/** @public */
export const IMPORT_STAGE_LABEL: Readonly<Record<ImportStage, string>> = {
  download: 'Téléchargement de la liste',
  parse: 'Lecture des entrées',
  normalize: 'Langues, catégories et qualités',
  dedup: 'Regroupement des doublons',
  index: 'Préparation de la recherche',
  epg: 'Guide des programmes',
  done: 'Terminé',
};

/** `total` is null while the amount is still open, as during a download. */
export type ImportProgress = { stage: ImportStage; done: number; total: number | null };

export type OnImportProgress = (progress: ImportProgress) => void;

import { byWord, wordSet } from './word-lists';

export const LANGUAGE_WEIGHTS = {
  metadata: 0.9,
  audioFrench: 0.85,
  vostfr: 0.55,
  nameSuffix: 0.75,
  namePrefixSingle: 0.75,
  namePrefixMulti: 0.3,
  groupSingle: 0.6,
  groupMulti: 0.25,
  groupAudio: 0.7,
  country: 0.45,
  tvgId: 0.4,
  known: 0.5,
  script: 0.8,
  sourceStructure: 0.35,
} as const;

/** Japanese also writes with ideographs, so its kana are tried before them. */
export const SCRIPT_LANGUAGES: readonly (readonly [script: RegExp, language: string])[] = [
  [/[\u0600-\u06ff]/, 'ar'],
  [/[\u0400-\u04ff]/, 'ru'],
  [/[\u0590-\u05ff]/, 'he'],
  [/[\u0e00-\u0e7f]/, 'th'],
  [/[\u3040-\u30ff]/, 'ja'],
  [/[\u4e00-\u9fff]/, 'zh'],
  [/[\uac00-\ud7af]/, 'ko'],
  [/[\u0370-\u03ff]/, 'el'],
];

export const TVG_ID_LANGUAGES = byWord([
  ['fr', ['fr']],
  ['en', ['uk', 'us']],
  ['es', ['es']],
  ['de', ['de']],
  ['it', ['it']],
  ['pt', ['pt', 'br']],
  ['nl', ['nl']],
  ['tr', ['tr']],
  ['ru', ['ru']],
  ['pl', ['pl']],
  ['ar', ['ar']],
]);

/** The short words that, in capitals, name a language anywhere in a group title. */
export const GROUP_CODES = wordSet('FR QC UK US USA ES IT PT AR NL TR RU PL BR JP KR CN GR EN ENG');

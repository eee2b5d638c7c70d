/*
 * Holds the vocabulary for single tokens of a name: lookups that turn a quality, codec or audio
 * spelling into one value, and patterns for backup and noise tokens. Keys and patterns are in
 * capitals and match exactly, so a token must be upper-cased first.
 */
import type { AudioVersion, Codec, Quality } from '@/core/base';
import { byWord, wordSet } from './word-lists';

export const QUALITY_RANK: Readonly<Record<Quality, number>> = { '4K': 4, FHD: 3, HD: 2, SD: 1 };

export const QUALITY_TOKENS = byWord<Quality>([
  ['4K', ['4K', 'UHD', '2160P', '2160', '3840P']],
  ['FHD', ['FHD', '1080P', '1080', '1080I', 'FULLHD']],
  ['HD', ['HD', '720P', '720', 'HDR']],
  ['SD', ['SD', '576P', '480P', 'LQ', 'LOW']],
]);

export const CODEC_TOKENS = byWord<Codec>([
  ['HEVC', ['HEVC', 'H265', 'H.265', 'X265']],
  ['H264', ['H264', 'H.264', 'AVC', 'X264']],
  ['AV1', ['AV1']],
  ['MPEG2', ['MPEG2']],
]);

export const AUDIO_TOKENS = byWord<AudioVersion>([
  ['VFF', ['VFF', 'TRUEFRENCH', 'TRUE-FRENCH']],
  ['VF', ['VF', 'FRENCH', 'VFI', 'VF2']],
  ['VFQ', ['VFQ']],
  ['MULTI', ['MULTI', 'MULTI-AUDIO', 'MULTI-LANGUAGE', 'MULTIAUDIO']],
  ['VOSTFR', ['VOSTFR', 'VOST', 'VOST-FR', 'STFR']],
  ['VO', ['VO', 'VOA']],
]);

export const SUBTITLE_TOKENS = wordSet('SUB SUBS MULTISUB MULTISUBS MULTI-SUB MULTI-SUBS');

/**
 * Anchored at both ends, so it judges one whole token: "BK2" and "B1" match, but "B12" doesn't.
 */
export const BACKUP_TOKENS = /^(?:(?:BACKUP|REPUESTO|ALT|BK)\d*|BACK-UP|RESERVE|SECOURS|B\d)$/;

export const NOISE_TOKENS = /^(?:VIP|RAW|(?:\d\d)?FPS|HQ|NEW|ᴺᴱᵂ|\*+|PREMIUM|PLUS\+)$/;

import { wordSet } from './word-lists';

export const MINOR_WORDS = wordSet('LA LE LES DES DU DE ET EN AU AUX UN UNE OF THE AND');

export const KEEP_UPPER = wordSet('DAZN ESPN CNBC HGTV CBBC TVOS KTO MSNBC');

/** Ordinary words that are short enough to be mistaken for acronyms. */
export const SHORT_WORDS = wordSet('ONE TOP MAX THE AND BOX FUN KID NEW ART BIG HOT CINE TEEN JUNIOR');

/** Those that titles hold, and that would pass for words. */
export const TITLE_ACRONYMS = wordSet(`ADN AI AVP BAC CIA CSI DEA FBI FIFA GI HPI IRA LAPD LOL MIB MMA
  NASA NBA NCIS NSA NYC NYPD OC OPJ OSS OVNI SAS SOS SVU SWAT UFC UFO UK USA USS VIP WWE`);

export const DROPPED_PREFIX_WORDS = wordSet('XXX ADULT ADULTS VOD VIP NEW ENF');

/** Removed from titles, wherever they stand. */
export const DROPPED_RELEASE_TAG =
  /\b(?:web-?dl|web-?rip|bluray|(?:br|bd|hd|dvd)rip|hdtv|(?:x|h\.?)26[45])\b/gi;

/** Next to one of these, "French" is an audio tag and not a word of the title. */
export const FRENCH_TAG_NEIGHBOURS =
  wordSet(`WEB-DL WEBDL WEBRIP BLURAY BRRIP BDRIP HDRIP DVDRIP HDTV 1080P 720P
  2160P 4K X264 X265 H264 H.264 H265 H.265 HDR SDR WEB DL`);

/** Tags that are also everyday words, which a title may hold: "Premiers secours". */
export const EVERYDAY_TAGS = wordSet('SECOURS RESERVE LOW BACK-UP');

/** What makes a "NEW" in capitals part of a title: "GANGS OF NEW YORK". */
export const PLACE_BEHIND_NEW = /^(?:YORK|ORLEANS|AMSTERDAM|JERSEY|MEXICO|ZEALAND)\b/;

/** Titles that begin like a country code: "Ça : Chapitre 2", "DE ROUILLE ET D’OS". */
export const CODE_LIKE_TITLE = /^\s*(?:(?:Ça|ÇA|It|Us)\s*[:\-–—]|(?:BE|DE) [A-ZÀ-Ý]['’A-ZÀ-Ý])/;

/** Country codes that are also words, with which a title in capitals may end: "THE LAST OF US". */
export const EVERYDAY_CODES = wordSet('BE CAN IN NO US');

/** Groups that begin with a French word which is also a country code: "AU CINÉMA", "DE NOËL". */
export const CODE_LIKE_GROUP = /^\s*(?:AU|DE|EN|LA|MA|NO|SE)\s+[\p{L}\d]/iu;

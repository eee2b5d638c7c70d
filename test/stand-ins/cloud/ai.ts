/*
 * Serves the routes of an AI service with answers computed from the request alone. Embedding and
 * asking both reduce text to short word stems, one to mark places in a vector and the other to
 * rank works. Taglines and translations are chosen from fixed lists by a hash of the text they are
 * for. Nothing is kept between requests, so their order doesn't matter.
 */
import { fold, hashString } from '@/core/base';
import type { Routes } from './route';

const MODEL = '@cf/baai/bge-m3';
/**
 * Both the length of a vector and the divisor that picks a place in it, so a place can't fall past
 * the end.
 */
const DIMENSIONS = 1024;
/**
 * The keys and values of MEANINGS are cut to this length too and must change with it.
 */
const STEM_LETTERS = 5;
/** Words that mean a genre without beginning like its name. */
const MEANINGS = new Map([
  ['leger', 'comed'],
  ['drole', 'comed'],
]);
/** "Un film, mais pas d’horreur". */
const REFUSAL = /(?<!(?:pourquoi|sais) )\b(?:pas|sans|ni) (?!trop )/;

const TAGLINES = [
  'Une soirée qu’on ne voit pas passer.',
  'Tout commence par un simple détail.',
  'On y pense encore le lendemain.',
  'Personne n’en sortira tout à fait le même.',
  'À voir d’une traite, sans rien en dire.',
];
/**
 * The mood route makes one pick for each reason and takes every other work: entries 0, 2 and 4 of
 * the context. Adding a reason adds a pick.
 */
const REASONS = [
  'Le ton juste pour ce moment',
  'Une valeur sûre, à voir sans hésiter',
  'La bonne surprise de votre catalogue',
];
const FRENCH_TEXTS = [
  'Une rencontre inattendue bouleverse la vie d’une famille sans histoire.',
  'De retour dans sa ville natale, une femme découvre ce qu’on lui a toujours caché.',
  'Deux inconnus n’ont qu’une nuit pour retrouver ce qu’ils ont perdu.',
];

type Work = { id: string; title: string; genres?: string[]; plot?: string };
/**
 * The fields of all the routes together. A request is cast to this without a check, so a handler
 * may read only what its own route is sent.
 */
type Body = { texts: string[]; question: string; context: Work[]; items: Work[] };

/** No model runs: texts are close when they share words, and the same question gets the same answer. */
export function createAi() {
  // Wraps a function from body to answer as a route handler, so that the handlers below deal with
  // plain data.
  const answering = (answer: (body: Body) => unknown) => (request: { json: unknown }) => ({
    json: answer(request.json as Body),
  });
  const routes: Routes = {
    'POST /v1/ping': () => ({ json: { ok: true } }),
    'POST /v1/embed': answering(({ texts }) => ({
      model: MODEL,
      dims: DIMENSIONS,
      vectors: texts.map(vectorOf),
    })),
    'POST /v1/ask': answering(({ question, context }) => {
      // Fewer than three works give a shorter list of ids.
      const chosen = closestFirst(question, context).slice(0, 3);
      return {
        answer: `Commencez par « ${chosen[0]?.title} » : c’est le plus proche de votre envie.`,
        ids: chosen.map(({ id }) => id),
      };
    }),
    'POST /v1/mood': answering(({ context }) => ({
      picks: REASONS.map((reason, at) => ({ id: context[at * 2]?.id, why: `${reason}.` })),
    })),
    'POST /v1/tagline': answering(({ items }) => ({
      taglines: items.map(({ id, title }) => ({ id, line: oneOf(TAGLINES, title) })),
    })),
    'POST /v1/translate': answering(({ texts }) => ({
      translations: texts.map((text) => oneOf(FRENCH_TEXTS, text)),
    })),
  };
  return { routes };
}

/**
 * Words of four letters or fewer are dropped, which removes most small linking words. The folded
 * words "comedie" and "legere" both end as "comed", the second by way of MEANINGS. Repeats are
 * kept, and closeness counts them.
 */
function stemsOf(text: string): string[] {
  const words = fold(text).split(' ');
  const stems = words.filter((word) => word.length > 4).map((word) => word.slice(0, STEM_LETTERS));
  return stems.map((stem) => MEANINGS.get(stem) ?? stem);
}

/**
 * Marks a 1 at the hashed place of each stem and 0 elsewhere. The set makes a repeated word count
 * once. A text without long words gives only zeros.
 */
function vectorOf(text: string): number[] {
  const places = new Set(stemsOf(text).map((stem) => hashString(stem) % DIMENSIONS));
  return Array.from({ length: DIMENSIONS }, (_, place) => Number(places.has(place)));
}

function closestFirst(question: string, works: Work[]): Work[] {
  // A refusal holds to the end of its clause. "un thriller sans violence" splits into a wanted
  // "thril" and a refused "viole"; after the next comma wishes count as wanted again. REFUSAL has
  // no capturing group, because split would put the captured words among the pieces.
  const clauses = question.split(/[,;:.!?]/).map((clause) => fold(clause).split(REFUSAL).map(stemsOf));
  const wanted = clauses.flatMap(([first = []]) => first);
  const refused = clauses.flatMap(([, ...others]) => others.flat());
  const closeness = ({ title, genres = [], plot = '' }: Work) => {
    const stems = stemsOf([title, ...genres, plot].join(' '));
    // Counts the work's stems, not the question's: a work with "thril" twice and "viole" once
    // scores 2 - 1 = 1.
    const shared = (wished: readonly string[]) => stems.filter((stem) => wished.includes(stem)).length;
    return shared(wanted) - shared(refused);
  };
  // toSorted leaves the request's list as it is and keeps equal works in their given order.
  return works.toSorted((a, b) => closeness(b) - closeness(a));
}

function oneOf(texts: readonly string[], seed: string): string | undefined {
  // The same seed always gives the same text, but adding or removing a text can change the choice
  // for every seed.
  return texts[hashString(seed) % texts.length];
}

import type { StreamCredentials } from '@/core/base';
import type { Locator } from './locator';
import { toLocator } from './to-locator';

/** Addresses that differ only by the stream they name, and what `toLocator` makes of the text around it. */
type Shape = { head: string; tail: string; locatorHead: string; locatorTail: string };

const MAX_SHAPES = 8;
const STAND_IN = 'ivro0stream0';

// Characters that no part of an address escapes.
const STREAM_NAME = /^\w[\w.-]*$/;
const NAMED_BY_LAST_PARAMETER = /^([^?#]*\?(?:[^#]*&)?(?!user(?:name)?=|pass(?:word)?=)\w+=)\w[\w.-]*$/;
const NAMED_BY_FILE = /^([a-z]+:\/\/[^/?#]+\/(?:[^?#]*\/)?)\w[\w.-]*(\?[^#]*)?$/i;

/**
 * `toLocator` for a whole playlist. Parsing a URL is slow, especially on a phone, and a playlist repeats a
 * handful of shapes, so each shape is parsed once.
 */
export function createLocatorMaker(credentials: StreamCredentials | null): (address: string) => Locator {
  if (!credentials) return (address) => address;
  const shapes: Shape[] = [];

  return (address) => {
    for (const shape of shapes) {
      const locator = applyShape(shape, address, credentials);
      if (locator !== null) return locator;
    }
    const shape = shapeOf(address, credentials);
    const locator = shape && applyShape(shape, address, credentials);
    if (!shape || locator === null) return toLocator(address, credentials);
    shapes.unshift(shape);
    shapes.splice(MAX_SHAPES);
    return locator;
  };
}

function applyShape(
  { head, tail, locatorHead, locatorTail }: Shape,
  address: string,
  { username, password }: StreamCredentials,
): Locator | null {
  // Same result as `startsWith`, and much faster on a line cut out of a long text.
  if (address.lastIndexOf(head, 0) !== 0 || !address.endsWith(tail)) return null;
  const name = address.slice(head.length, address.length - tail.length);
  const isOfAccount = name === username || name.startsWith(password);
  return STREAM_NAME.test(name) && !isOfAccount ? locatorHead + name + locatorTail : null;
}

function shapeOf(address: string, credentials: StreamCredentials): Shape | null {
  const [, head, tail = ''] = splitAroundName(address) ?? [];
  if (head === undefined) return null;
  const [locatorHead, locatorTail, more] = toLocator(head + STAND_IN + tail, credentials).split(STAND_IN);
  if (locatorHead === undefined || locatorTail === undefined || more !== undefined) return null;
  return { head, tail, locatorHead, locatorTail };
}

function splitAroundName(address: string): RegExpExecArray | null {
  const byFile = NAMED_BY_FILE.exec(address);
  const isNumberedFile = byFile !== null && /\d/.test(address.charAt(byFile[1]?.length ?? 0));
  return isNumberedFile ? byFile : (NAMED_BY_LAST_PARAMETER.exec(address) ?? byFile);
}

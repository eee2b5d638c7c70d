/** A value equal to `next`, in which every list and plain record that didn't change is the one of `last`. */
export function keepUnchanged<Value>(last: Value, next: Value): Value {
  return merge(last, next) as Value;
}

function merge(last: unknown, next: unknown): unknown {
  if (Array.isArray(last) && Array.isArray(next)) {
    const items = next.map((item, at) => merge(last[at], item));
    const isSame = items.length === last.length && items.every((item, at) => Object.is(item, last[at]));
    return isSame ? last : items;
  }
  if (!isPlain(last) || !isPlain(next)) return next;
  const fields = Object.entries(next).map(([key, value]) => [key, merge(last[key], value)] as const);
  const isSame =
    fields.length === Object.keys(last).length &&
    fields.every(([key, value]) => key in last && Object.is(value, last[key]));
  return isSame ? last : Object.fromEntries(fields);
}

function isPlain(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;
}

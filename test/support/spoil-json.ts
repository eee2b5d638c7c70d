const WRONG_VALUES = [undefined, null, true, 7, 'junk', [], [null], {}];

/** Every copy of a JSON value in which one field, at any depth, is missing, null or of another type. */
export function* spoiltCopies(value: unknown): Generator<unknown> {
  yield* WRONG_VALUES;
  if (typeof value !== 'object' || value === null) return;
  for (const [key, member] of Object.entries(value)) {
    for (const spoilt of spoiltCopies(member)) {
      yield Array.isArray(value) ? value.with(Number(key), spoilt) : { ...value, [key]: spoilt };
    }
  }
}

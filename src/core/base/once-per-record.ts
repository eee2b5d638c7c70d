/** Remembers what `read` returned for each record. The records must not change. */
export function oncePerRecord<Source extends object, Value>(
  read: (source: Source) => Value,
): (source: Source) => Value {
  const known = new WeakMap<Source, Value>();
  return (source) => {
    let value = known.get(source);
    if (value === undefined) {
      value = read(source);
      known.set(source, value);
    }
    return value;
  };
}

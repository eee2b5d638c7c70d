/** Holds at most `capacity` entries: the one inserted first makes room for a new one. */
export class BoundedMap<Key, Value> extends Map<Key, Value> {
  constructor(private readonly capacity: number) {
    super();
  }

  override set(key: Key, value: Value): this {
    const [oldest] = this.keys();
    if (oldest !== undefined && this.size >= this.capacity && !this.has(key)) this.delete(oldest);
    return super.set(key, value);
  }
}

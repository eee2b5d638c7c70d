/** Holds at most `capacity` entries: when it is full, the oldest is evicted. */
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

export type Vector = ArrayLike<number>;

/** Scaled to unit length. A vector without direction (zero, or not finite) becomes all zeros. */
export function normalized(vector: Vector): Float32Array {
  const length = Math.sqrt(dot(vector, vector));
  if (length === 0 || !Number.isFinite(length)) return new Float32Array(vector.length);
  return Float32Array.from(vector, (value) => value / length);
}

export function dot(a: Vector, b: Vector): number {
  let sum = 0;
  for (let index = 0; index < a.length; index++) sum += (a[index] ?? 0) * (b[index] ?? 0);
  return sum;
}

export function isZero(vector: Float32Array): boolean {
  return vector.every((value) => value === 0);
}

/** 32-bit floats in the device's own byte order: the index never leaves the device. */
export function vectorToBytes(vector: Vector): Uint8Array {
  return new Uint8Array(Float32Array.from(vector).buffer);
}

export function bytesToVector(bytes: Uint8Array): Float32Array {
  const size = Float32Array.BYTES_PER_ELEMENT;
  const aligned = bytes.byteOffset % size === 0 ? bytes : new Uint8Array(bytes);
  return new Float32Array(aligned.buffer, aligned.byteOffset, Math.floor(aligned.byteLength / size));
}

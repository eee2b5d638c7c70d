// Takes away what the phone's script engine lacks, so that using it fails here as it would there.
const INTL_ON_THE_PHONE = ['Collator', 'DateTimeFormat', 'NumberFormat', 'getCanonicalLocales'];

const MISSING: [owner: object, names: string[]][] = [
  [Array.prototype, ['toSorted']],
  [Array, ['fromAsync']],
  [RegExp, ['escape']],
  [ArrayBuffer.prototype, ['transfer', 'transferToFixedLength']],
  [globalThis, ['WebAssembly', 'DecompressionStream']],
  [Intl, Object.getOwnPropertyNames(Intl).filter((name) => !INTL_ON_THE_PHONE.includes(name))],
];

for (const [owner, names] of MISSING) {
  for (const name of names) Reflect.deleteProperty(owner, name);
}

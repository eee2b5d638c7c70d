/** What Node.js and Chromium have, and the phone's script engine hasn't. */
const MISSING_ON_THE_PHONE = [
  /\.toSorted\(/,
  /\bArray\.fromAsync\b/,
  /\bRegExp\.escape\b/,
  /\/[dgimsy]*v[dgimsy]*(?=\.(?:test|exec)\(|[;,)](?!.*['"`]))/,
  /\(\?[ims-]+:/,
  /\bSymbol\.(?:asyncD|d)ispose\b/,
  /\bWebAssembly\./,
  /\bnew DecompressionStream\b/,
  /\.transfer(?:ToFixedLength)?\(/,
  /\bIntl\.(?!Collator|DateTimeFormat|NumberFormat)[A-Z]\w+/,
];

/** What one file that the phone runs would fail on there. */
export function phoneEngineFaults(source: string): string[] {
  return MISSING_ON_THE_PHONE.flatMap((pattern) => {
    const [found] = pattern.exec(source) ?? [];
    return found ? [`"${found}" doesn't exist on the phone's script engine.`] : [];
  });
}

const UNDRAWABLE = [
  /<\?xml[\s\S]*?\?>/g,
  /<!--[\s\S]*?-->/g,
  /<(metadata|style)\b(?:[^>]*\/>|[\s\S]*?<\/\1>)/g,
  /\s+(?:xmlns:[\w-]+|paint-order)=(["']).*?\1/g,
];

/** Makes a document fit for the renderer, with identifiers of its own so that it can show twice on a screen. */
export function prepareSvg(document: string, scope: string, swapsBlackAndWhite = false): string {
  const prefix = `${scope.replace(/[^a-z0-9]/gi, '')}-`;
  const prepared = UNDRAWABLE.reduce((text, pattern) => text.replace(pattern, ''), document)
    .replaceAll('xlink:href=', 'href=')
    .replace(/\sid=["']|url\(#|\shref=["']#/g, (opening) => opening + prefix);
  return swapsBlackAndWhite ? prepared.replace(/#000000|#ffffff|#FFFFFF/g, opposite) : prepared;
}

function opposite(color: string): string {
  return color === '#000000' ? '#ffffff' : '#000000';
}

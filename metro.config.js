const { createHash } = require('node:crypto');
const { readFileSync } = require('node:fs');
const path = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The browser's SQLite is a WebAssembly file.
config.resolver.assetExts.push('wasm');

const escaped = (text) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
config.resolver.blockList = [
  ...[config.resolver.blockList ?? []].flat(),
  new RegExp(`^${escaped(path.join(__dirname, 'build', path.sep))}`),
];

// The browser build inlines the app configuration, which Metro's cache key doesn't cover.
config.cacheVersion = createHash('sha256')
  .update(JSON.stringify([process.env.AI_PRESET_URL, process.env.AI_PRESET_KEY]))
  .update(readFileSync(path.join(__dirname, 'app.config.ts')))
  // It holds the version.
  .update(readFileSync(path.join(__dirname, 'package.json')))
  .digest('hex');

const replacements = new Map([
  // The same module, but the BLOBs that it reads are copies.
  ['./wa-sqlite/sqlite-api', 'src/platform/sql/sqlite-api.web.js'],
]);
// `expo export` takes no entry file: a test page takes the router's place instead.
const pageEntry = process.env.IVRO_ENTRY;
if (pageEntry) replacements.set('expo-router/entry-classic', pageEntry);
config.resolver.resolveRequest = (context, moduleName, platform) => {
  const replacement = replacements.get(moduleName);
  return replacement
    ? { type: 'sourceFile', filePath: path.resolve(__dirname, replacement) }
    : context.resolveRequest(context, moduleName, platform);
};

module.exports = config;

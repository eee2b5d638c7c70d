export { scrypt } from 'node:crypto';

/** Node.js already has the `crypto` global. */
export function install(): void {}

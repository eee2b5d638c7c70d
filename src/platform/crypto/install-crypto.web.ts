/** Browsers have the `crypto` global already. */
export function installCrypto(): void {}

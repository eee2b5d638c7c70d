/**
 * Holds the items in memory while the module stays loaded; a missing key reads as null.
 */
export const WHEN_UNLOCKED_THIS_DEVICE_ONLY = 6;

const items = new Map<string, string>();

export const getItemAsync = async (key: string) => items.get(key) ?? null;
export const setItemAsync = async (key: string, value: string) => void items.set(key, value);
export const deleteItemAsync = async (key: string) => void items.delete(key);

/**
 * Builds an account from optional settings, or null if one is missing or empty.
 */
export type DevAccount = { server: string; username: string; password: string };

export function accountFromEnv({ server, username, password }: Partial<DevAccount>): DevAccount | null {
  if (!server || !username || !password) return null;
  const address = /^https?:\/\//i.test(server) ? server : `http://${server}`;
  return { server: address.replace(/\/+$/, ''), username, password };
}

import type { StreamCredentials } from '@/core/base';
import { CredentialTally, unmistakableCredentialsOf } from '@/core/sources/locators/shared-credentials';
import { carriesPassword } from '@/core/sources/locators/to-locator';

const PLAIN_WORDS = /^[a-z]+$/;

/** Finds the one account that the placeholders of a playlist stand for. */
export class AccountFinder {
  private readonly sampled = new CredentialTally();
  private readonly unmistakable = new CredentialTally(unmistakableCredentialsOf);
  private isLinkAccountUsed = false;

  constructor(private readonly linkAccount: StreamCredentials | null) {}

  /** The first streams, among which the commonest pair is chosen. */
  sample(address: string): void {
    this.sampled.add(address);
  }

  /** Call this with every address, until the account is certain. */
  see(address: string): void {
    if (this.isLinkAccountUsed) return;
    this.unmistakable.add(address);
    this.isLinkAccountUsed = this.linkAccount !== null && carriesPassword(address, this.linkAccount);
  }

  /** The account, once no later address can change it. */
  certain(): StreamCredentials | null {
    if (!this.linkAccount) return this.elected();
    return this.isLinkAccountUsed ? this.linkAccount : null;
  }

  /** The account, once every address was seen. Streams may use a different account from the playlist's link. */
  best(): StreamCredentials | null {
    return (
      this.certain() ??
      this.elected() ??
      this.unmistakable.commonest()?.credentials ??
      this.linkAccount ??
      this.sampled.shared()
    );
  }

  /** The winner of the sample, unless it may well be two folders: "/hls/fr/1.m3u8". */
  private elected(): StreamCredentials | null {
    const winner = this.sampled.shared();
    if (!winner) return null;
    return PLAIN_WORDS.test(winner.username + winner.password) && !this.unmistakable.has(winner)
      ? null
      : winner;
  }
}

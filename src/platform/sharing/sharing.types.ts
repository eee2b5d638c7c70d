type SharedFile = {
  name: string;
  type: string;
  content: string | Uint8Array<ArrayBuffer>;
  title: string;
};

/** Handing things to other apps. Each call rejects when the system refuses it. */
export type Sharing = {
  /** A browser without a share sheet copies the text instead. */
  shareText(text: string, title?: string): Promise<'shared' | 'cancelled' | 'copied'>;
  canShareFiles(): Promise<boolean>;
  /** The browser offers it as a download. */
  shareFile(file: SharedFile): Promise<void>;
  /** Deletes the files shared during earlier runs. */
  removeLeftovers(): void;
};

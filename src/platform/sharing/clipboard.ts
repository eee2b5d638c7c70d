import { setStringAsync } from 'expo-clipboard';

export const clipboard = {
  /** Rejects when the text couldn't be copied. */
  async write(text: string): Promise<void> {
    if (!(await setStringAsync(text))) throw new Error('The clipboard refused the text');
  },
};

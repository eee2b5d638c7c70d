import { setStringAsync } from 'expo-clipboard';

export const clipboard = {
  /** Rejects when the text didn't get there. */
  async write(text: string): Promise<void> {
    if (!(await setStringAsync(text))) throw new Error('The clipboard refused the text');
  },
};

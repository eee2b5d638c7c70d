/** A computer's keyboard covers nothing. */
export function useKeyboardInset(): number {
  return 0;
}

import { useState } from 'react';
import { useIsCovered } from './ScreenScope';

/** Whether a row is unfolded. The page stays mounted, and yet each visit finds it folded. */
export function useUnfolded(): [boolean, (isUnfolded: boolean) => void] {
  const [isUnfolded, setUnfolded] = useState(false);
  if (useIsCovered() && isUnfolded) setUnfolded(false);
  return [isUnfolded, setUnfolded];
}

import { useState } from 'react';
import { useIsCovered } from './ScreenScope';

/** Whether a row is expanded. It collapses again at each visit, even though the page stays mounted. */
export function useUnfolded(): [boolean, (isUnfolded: boolean) => void] {
  const [isUnfolded, setUnfolded] = useState(false);
  if (useIsCovered() && isUnfolded) setUnfolded(false);
  return [isUnfolded, setUnfolded];
}

import { failureCopy } from '@/core/base';
import { T } from '@/ui';

export function SaveFailure() {
  const { title, body } = failureCopy('storage');
  return (
    <T role="alert" accessibilityLiveRegion="assertive">
      {`${title}. ${body}`}
    </T>
  );
}

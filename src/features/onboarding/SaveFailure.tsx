/*
 * Joins the title and body of the storage failure into one alert.
 */
import { failureCopy } from '@/core/base';
import { AlertText } from '@/ui';

export function SaveFailure() {
  const { title, body } = failureCopy('storage');
  return <AlertText text={`${title}. ${body}`} />;
}

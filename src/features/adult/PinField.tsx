/*
 * A masked numeric field for six characters, whose defaults yield to the caller's props.
 */
import { Field, type FieldProps } from '@/ui';

const MAX_PIN_LENGTH = 6;

export function PinField(props: FieldProps) {
  return (
    <Field secureTextEntry inputMode="numeric" autoComplete="off" maxLength={MAX_PIN_LENGTH} {...props} />
  );
}

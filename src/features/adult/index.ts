export { AdultChip } from './AdultChip';
export { AdultGate } from './AdultGate';
export { PinField } from './PinField';
export { PIN_FAILURE } from './pin-copy';
export { PIN_FORMS, type PinMode, type PinTexts, submitPinForm } from './pin-form';

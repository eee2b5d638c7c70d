export { AdultChip } from './AdultChip';
export { AdultGate } from './AdultGate';
export { PinField } from './PinField';
export { PIN_FAILURE, PIN_MISMATCH, pinMessage } from './pin-copy';
export { useAdultUnlocked } from './useAdultUnlocked';

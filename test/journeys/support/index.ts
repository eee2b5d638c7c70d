export { PHONE_VIEWPORT, SMALLEST, TURNED } from './browser';
export { openPhone, type Phone, type PhoneOptions } from './phone';
export { openSample, type SampleOptions, type SamplePhone } from './sample';

export { PHONE_VIEWPORT } from './browser';
export { openPhone, type Phone, type PhoneOptions } from './phone';
export { openSample, type SampleOptions, type SamplePhone } from './sample';

export { PHONE_VIEWPORT } from './browser';
export { openPhone, type Phone, type PhoneOptions } from './phone';

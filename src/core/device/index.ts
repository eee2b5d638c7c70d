export { AdultLock, type AdultLockChange, type AdultLockStatus, type PinResult } from './adult-lock';
export { CircuitBreaker } from './circuit-breaker';
export {
  type AlertTarget,
  type NotificationPermission,
  type NotificationPort,
  parseAlertTarget,
  type ScheduledNotice,
  UNSUPPORTED_NOTIFICATIONS,
} from './notifications';
export { bytesToHex, hexToBytes } from './pin-hash';
export { holdsPin, PARENTAL_PIN_SECRET_KEY } from './pin-record';
export {
  assertQuietHours,
  isQuietHour,
  QUIET_HOURS_OFF,
  type QuietHours,
  quietHoursFrom,
} from './quiet-hours';
export { memorySecretStore, type SecretStore } from './secret-store';
export { ServiceEndpoint } from './service-endpoint';
export {
  readSourceSecret,
  type SourceOrigin,
  type SourceSecret,
  secretKeyFor,
  writeSourceSecret,
} from './source-secret';
export {
  AI_ENDPOINT_SECRET_KEY,
  cloudEndpointReader,
  type EndpointReader,
  isLoopbackHost,
  type WorkerEndpoint,
  workerEndpoint,
} from './worker-endpoint';

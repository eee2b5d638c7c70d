export { portableScrypt as hostScrypt } from './portable-scrypt';

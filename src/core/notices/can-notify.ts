/*
 * True once permission is granted; an unsupported port is not asked.
 */
import type { NotificationPort } from '@/core/device';

export async function canNotify(port: NotificationPort): Promise<boolean> {
  return port.supported && (await port.permission()) === 'granted';
}

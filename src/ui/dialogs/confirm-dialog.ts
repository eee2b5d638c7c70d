/*
 * Asks through the platform's own alert and turns the answer into a promise.
 */
import { Alert } from 'react-native';
import type { ConfirmDialog } from './confirm-dialog.types';

export const confirmDialog: ConfirmDialog = ({ title, message, accept, cancel }) =>
  new Promise((answer) => {
    const buttons = [
      { text: cancel, style: 'cancel' as const, onPress: () => answer(false) },
      { text: accept, onPress: () => answer(true) },
    ];
    // Android reports a dismissal without a button only here; without `onDismiss` the promise
    // would stay pending.
    Alert.alert(title, message, buttons, { cancelable: true, onDismiss: () => answer(false) });
  });

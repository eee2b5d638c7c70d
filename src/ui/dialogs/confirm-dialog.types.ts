type Confirmation = { title: string; message: string; accept: string; cancel: string };

/** False also when the dialog is dismissed without a button. */
export type ConfirmDialog = (confirmation: Confirmation) => Promise<boolean>;

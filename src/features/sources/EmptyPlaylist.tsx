import { Button, StateBlock } from '@/ui';

type EmptyPlaylistProps = { onEdit: () => void; onRemove?: () => void };

export function EmptyPlaylist({ onEdit, onRemove }: EmptyPlaylistProps) {
  return (
    <StateBlock
      icon="empty"
      title="Cette playlist ne contient rien"
      text="Le lien fonctionne, mais aucune chaîne ni vidéo n’y figure. Vérifiez l’adresse auprès de votre fournisseur."
      actions={
        <>
          <Button variant="light" label="Modifier le lien" onPress={onEdit} />
          {onRemove && <Button variant="line" label="Supprimer" onPress={onRemove} />}
        </>
      }
    />
  );
}

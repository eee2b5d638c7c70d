/*
 * Lists the two sport preferences, predictions on the home page and the match night mode. It has
 * no state or logic: each switch is given its preference name and its texts.
 */
import { PrefSwitch } from '@/features/settings/PrefSwitch';
import { List, SettingsGroup } from '@/ui';

export function SportsSettings() {
  return (
    <SettingsGroup title="Sport">
      <List>
        <PrefSwitch
          name="showPredictions"
          label="Afficher les pronostics sur l’accueil"
          hint="Probabilités tirées des cotes des bookmakers, avant le coup d’envoi. Toujours visibles dans Scores. Indicatif : aucun lien, aucune mise."
        />
        <PrefSwitch
          name="matchNight"
          label="Soirée match"
          hint="Quand une équipe que vous suivez joue : une carte en haut de l’accueil avec le score, le compte à rebours et la chaîne, des confettis à chaque but, et l’ambiance stade en plein écran."
        />
      </List>
    </SettingsGroup>
  );
}

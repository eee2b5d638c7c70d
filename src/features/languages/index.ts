export { FrenchLine } from './FrenchLine';
export { FrenchProvider } from './FrenchProvider';
export { LANGUAGES, languageLabel, languagesPhrase, toggleLanguage } from './languages';
export { useLocalizedText } from './localize-context';
export { useFrench } from './useFrench';

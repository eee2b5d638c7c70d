export { FrenchLine } from './FrenchLine';
export { FrenchProvider } from './FrenchProvider';
export { LANGUAGES, type LanguageOption, languageLabel, languagesPhrase, toggleLanguage } from './languages';
export { LocalizeContext, useLocalizedText } from './localize-context';
export { useFrench } from './useFrench';

// Android's script engine lacks Intl.PluralRules.
import 'intl-pluralrules';

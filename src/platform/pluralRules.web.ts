// Every browser brings Intl.PluralRules.
export {};

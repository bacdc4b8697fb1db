import { compareTexts } from '@/shared/compareTexts';

const { localeCompare } = String.prototype;

// Android's script engine makes a collator anew for each comparison: to sort a diary of years takes it seconds.
String.prototype.localeCompare = function (
  other: string,
  ...choices: [Intl.LocalesArgument?, Intl.CollatorOptions?]
): number {
  return choices.length > 0
    ? localeCompare.call(this, other, ...choices)
    : compareTexts(String(this), other);
};

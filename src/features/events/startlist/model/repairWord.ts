/** What recognisers often get wrong on start lists; all other words stay as they are. */
export function repairWord(word: string): string {
  return repairCategory(word) ?? separateNames(word);
}

/** Some letters look alike: "JW" comes as "Iw", "W17" as "wi17" and "JM" as "™". The birth year may stick to it. */
function repairCategory(word: string): string | undefined {
  if (/^m?™m?$/i.test(word)) return 'JM';
  const [, year = '', letters, number = ''] =
    /^(\d\d)?([ijl1ay]?w{1,2}|[jy]?m)((?:[il\d]{0,3}\d)?)$/i.exec(word) ?? [];
  if (!letters) return undefined;
  const capitals = letters
    .toUpperCase()
    .replace('WW', 'W')
    .replace(/^[IL1A]/, 'J');
  return year + capitals + number.replace(/[il]/gi, '1').slice(-2);
}

/** "NOVAKOVAKlara": the gap after a family name in capitals is narrow. */
const separateNames = (word: string): string =>
  word.replace(/^(\p{Lu}{2,})(\p{Lu}\p{Ll}+)$/u, '$1 $2');

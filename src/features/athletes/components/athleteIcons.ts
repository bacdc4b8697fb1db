import IconAward from '@tabler/icons-react-native/IconAward';
import IconBike from '@tabler/icons-react-native/IconBike';
import IconBolt from '@tabler/icons-react-native/IconBolt';
import IconBug from '@tabler/icons-react-native/IconBug';
import IconCat from '@tabler/icons-react-native/IconCat';
import IconCheck from '@tabler/icons-react-native/IconCheck';
import IconCircleFilled from '@tabler/icons-react-native/IconCircleFilled';
import IconCrown from '@tabler/icons-react-native/IconCrown';
import IconDiamond from '@tabler/icons-react-native/IconDiamond';
import IconDog from '@tabler/icons-react-native/IconDog';
import IconFeather from '@tabler/icons-react-native/IconFeather';
import IconFish from '@tabler/icons-react-native/IconFish';
import IconFlame from '@tabler/icons-react-native/IconFlame';
import IconHeart from '@tabler/icons-react-native/IconHeart';
import IconHorseToy from '@tabler/icons-react-native/IconHorseToy';
import IconMedal from '@tabler/icons-react-native/IconMedal';
import IconMountain from '@tabler/icons-react-native/IconMountain';
import IconNumber1 from '@tabler/icons-react-native/IconNumber1';
import IconNumber2 from '@tabler/icons-react-native/IconNumber2';
import IconNumber3 from '@tabler/icons-react-native/IconNumber3';
import IconNumber4 from '@tabler/icons-react-native/IconNumber4';
import IconNumber5 from '@tabler/icons-react-native/IconNumber5';
import IconNumber6 from '@tabler/icons-react-native/IconNumber6';
import IconNumber7 from '@tabler/icons-react-native/IconNumber7';
import IconNumber8 from '@tabler/icons-react-native/IconNumber8';
import IconNumber9 from '@tabler/icons-react-native/IconNumber9';
import IconPaw from '@tabler/icons-react-native/IconPaw';
import IconRocket from '@tabler/icons-react-native/IconRocket';
import IconRun from '@tabler/icons-react-native/IconRun';
import IconShield from '@tabler/icons-react-native/IconShield';
import IconSkiJumping from '@tabler/icons-react-native/IconSkiJumping';
import IconSnowflake from '@tabler/icons-react-native/IconSnowflake';
import IconSparkles from '@tabler/icons-react-native/IconSparkles';
import IconSpider from '@tabler/icons-react-native/IconSpider';
import IconSquareNumber0 from '@tabler/icons-react-native/IconSquareNumber0';
import IconStar from '@tabler/icons-react-native/IconStar';
import IconSwimming from '@tabler/icons-react-native/IconSwimming';
import IconTarget from '@tabler/icons-react-native/IconTarget';
import IconTrophy from '@tabler/icons-react-native/IconTrophy';
import type { TextIn, TextKey } from '@/i18n/textKey';

/** The drawings by the keys that the catalogue names them with. */
export const iconComponents = {
  award: IconAward,
  bike: IconBike,
  bolt: IconBolt,
  bug: IconBug,
  cat: IconCat,
  check: IconCheck,
  circle: IconCircleFilled,
  crown: IconCrown,
  diamond: IconDiamond,
  dog: IconDog,
  feather: IconFeather,
  fish: IconFish,
  flame: IconFlame,
  heart: IconHeart,
  horse: IconHorseToy,
  medal: IconMedal,
  mountain: IconMountain,
  number0: IconSquareNumber0,
  number1: IconNumber1,
  number2: IconNumber2,
  number3: IconNumber3,
  number4: IconNumber4,
  number5: IconNumber5,
  number6: IconNumber6,
  number7: IconNumber7,
  number8: IconNumber8,
  number9: IconNumber9,
  paw: IconPaw,
  rocket: IconRocket,
  run: IconRun,
  shield: IconShield,
  ski: IconSkiJumping,
  snowflake: IconSnowflake,
  sparkles: IconSparkles,
  spider: IconSpider,
  star: IconStar,
  swimming: IconSwimming,
  target: IconTarget,
  trophy: IconTrophy,
};

type Glyph = keyof typeof iconComponents;

interface IconDefinition {
  /** As athletes store it: "sports:target". */
  id: string;
  icon: Glyph;
  labelKey: TextKey;
  color?: string;
}

interface IconCategory {
  id: string;
  labelKey: TextKey;
  icons: IconDefinition[];
}

/** Of all keys, each would be compared with each other one. */
type IconText = Extract<TextKey, `icons.${string}`>;

function category<Id extends TextIn<'icons.categories'>>(
  id: Id,
  // The type of the keys leaves out names that are numbers.
  icons: [name: TextIn<`icons.${Id}`, IconText> | `${number}`, icon: Glyph, color?: string][],
): IconCategory {
  return {
    id,
    labelKey: `icons.categories.${id}` as TextKey,
    icons: icons.map(([name, icon, color]) => ({
      id: `${id}:${name}`,
      icon,
      labelKey: `icons.${id}.${name}` as TextKey,
      color,
    })),
  };
}

/** In the order in which they are offered. Athletes keep the ids: never rename one. */
export const iconCategories: IconCategory[] = [
  category('sports', [
    ['target', 'target'],
    ['ski', 'ski'],
    ['medal', 'medal'],
    ['trophy', 'trophy'],
    ['runner', 'run'],
    ['bike', 'bike'],
    ['snowflake', 'snowflake'],
    ['fire', 'flame'],
    ['mountain', 'mountain'],
    ['swimming', 'swimming'],
  ]),
  category('animals', [
    ['dog', 'dog'],
    ['cat', 'cat'],
    ['fish', 'fish'],
    ['bird', 'feather'],
    ['paw', 'paw'],
    ['horse', 'horse'],
    ['spider', 'spider'],
    ['bug', 'bug'],
  ]),
  category('colors', [
    ['red', 'circle', '#EF4444'],
    ['orange', 'circle', '#F97316'],
    ['yellow', 'circle', '#EAB308'],
    ['green', 'circle', '#22C55E'],
    ['blue', 'circle', '#3B82F6'],
    ['purple', 'circle', '#A855F7'],
    ['pink', 'circle', '#EC4899'],
    ['cyan', 'circle', '#06B6D4'],
  ]),
  category('numbers', [
    ['1', 'number1'],
    ['2', 'number2'],
    ['3', 'number3'],
    ['4', 'number4'],
    ['5', 'number5'],
    ['6', 'number6'],
    ['7', 'number7'],
    ['8', 'number8'],
    ['9', 'number9'],
    ['0', 'number0'],
  ]),
  category('shapes', [
    ['star', 'star'],
    ['heart', 'heart'],
    ['diamond', 'diamond'],
    ['lightning', 'bolt'],
    ['crown', 'crown'],
    ['rocket', 'rocket'],
    ['sparkle', 'sparkles'],
    ['shield', 'shield'],
    ['award', 'award'],
    ['check', 'check'],
  ]),
];

const definitions = new Map(
  iconCategories.flatMap(({ icons }) => icons).map((icon) => [icon.id, icon]),
);

type IconId = string | null | undefined;

export const getIconDefinition = (iconId: IconId) => definitions.get(iconId ?? '');

export function getIconComponent(iconId: IconId) {
  const definition = getIconDefinition(iconId);
  return definition && iconComponents[definition.icon];
}

export const getIconColor = (iconId: IconId) => getIconDefinition(iconId)?.color;

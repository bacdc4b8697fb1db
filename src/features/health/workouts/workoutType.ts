import type { ActivityType } from '@/features/diary/model/diaryActivity';

/** The first one that a name holds; they overlap, as in "Nordic Walking" and "Roller Skiing". */
const keywords: [type: ActivityType, words: RegExp][] = [
  ['shooting', /shoot|archery|target|biathlon|rifle|pistol/],
  ['walking', /walking|hiking|stairclimbing|stepper|nordicwalking/],
  ['roller_skiing', /rollerskii|rollerski|inlineskating|inline|rollerblade/],
  ['running', /running|trail|elliptical|treadmill|jogging/],
  ['skiing', /ski|snowboard|crosscountry|nordic|langlauf|backcountry/],
  ['scooter', /scooter|kickbike|kickscooter/],
  ['cycling', /cycl|biking|bike|spinning/],
  ['swimming', /swim|rowing|paddl|kayak|canoe|watersports|aquatic/],
  [
    'strength',
    /strength|weight|core|hiit|functional|crossfit|yoga|pilates|barre|flexibility|stretch|calisthenics/,
  ],
];

/** The diary's kind of activity for what another app calls a workout. */
export function mapWorkoutType(name: string): ActivityType {
  const plain = name.toLowerCase().replace(/[\s_-]/g, '');
  return keywords.find(([, words]) => words.test(plain))?.[0] ?? 'other';
}

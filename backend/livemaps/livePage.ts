/*
 * Builds the HTML of the live map's browser page as plain strings, without touching the database
 * or the request. The exported functions each give one state of the page: signing in, entering a
 * second factor, choosing an event, or watching the map. They share the style sheet, the form
 * helper and the frame around the content, and every form posts to the same address with a hidden
 * action that tells the route what to do. Content passes through the frame unescaped, so whatever
 * users can type has to be escaped where it is inserted.
 */
import type { Event } from '@/features/events/model/event';
import { LIVE_MAP_JOIN_PREFIX } from '@/features/tools/livemap/model/joinPayload';
import type { Language } from '@/i18n/languages';
import { byClock } from '@/shared/writeDuration';
import { writeNumber } from '@/shared/writeNumber';
import { drawQrCode } from '@/ui/components/drawQrCode';
import { darkColors, lightColors } from '@/ui/theme/tokens';
import { appText } from '../accounts/appTexts';
import { formatDay } from '../documents/documentDays';
import { escapeHtml, htmlPage } from '../http/htmlPage';
import { colorOf, drawRiders } from './drawRiders';
import { pageTexts } from './pageTexts';
import type { Rider } from './readRiders';

/** Outside of the API a browser that knows the app would open that. */
export const pageAddress = '/api/live-maps';

/**
 * Goes in front of the content on each page. Only --alarm is defined here; the other variables,
 * such as --quiet and --card, have to come from the surrounding htmlPage. The rules for svg text
 * and lines apply to the riders' picture, while the QR code gets its own white background, so that
 * it stays readable in dark mode.
 */
const style = `<style>
  :root { --alarm: ${lightColors.textError}; }
  @media (prefers-color-scheme: dark) { :root { --alarm: ${darkColors.textError}; } }
  body { max-width: 90rem; }
  .narrow { max-width: 28rem; margin: 0 auto; }
  label { display: block; margin: 1rem 0; }
  input { box-sizing: border-box; display: block; width: 100%; min-height: 3rem; padding: 0.5rem 0.75rem;
    border: 1px solid var(--quiet); border-radius: 0.5rem; font: inherit; color: var(--text); background: var(--page); }
  .alarm { color: var(--alarm); font-weight: 600; }
  #lost { position: sticky; top: 0; margin: 0; padding: 0.75rem 0; background: var(--page); }
  svg { display: block; width: 100%; border-radius: 1rem; background: var(--card); }
  svg text { font-size: 44px; font-weight: 600; dominant-baseline: central; fill: var(--text);
    paint-order: stroke; stroke: var(--card); stroke-width: 8px; stroke-linejoin: round; }
  svg .way, svg .tail { fill: none; stroke-linejoin: round; stroke-linecap: round; }
  svg .way { stroke: var(--quiet); stroke-width: 3px; opacity: 0.4; }
  svg .tail { stroke-width: 7px; opacity: 0.7; }
  svg .lead { fill: none; stroke-width: 2px; }
  svg path.scale { fill: none; stroke: var(--quiet); stroke-width: 3px; }
  svg text.scale { font-size: 36px; font-weight: 400; fill: var(--quiet); }
  ol { list-style: none; margin: 1rem 0; padding: 0; }
  li { display: grid; grid-template-columns: 1.5rem 1fr auto; align-items: baseline; column-gap: 0.5rem;
    padding: 0.6rem 0; border-bottom: 1px solid var(--card); font-variant-numeric: tabular-nums; }
  li b { overflow-wrap: anywhere; } li small { grid-column: 2 / 4; }
  li i { width: 1rem; height: 1rem; border-radius: 50%; align-self: center; }
  .code { text-align: center; }
  .code svg { box-sizing: border-box; max-width: 16rem; margin: 0 auto; border-radius: 0; background: #FFFFFF; }
  .code code { display: block; margin: 0.5rem 0; overflow-wrap: anywhere; color: var(--quiet); }
  .danger { color: var(--page); background: var(--alarm); }
  summary { min-height: 2.75rem; line-height: 2.75rem; cursor: pointer; }
  @media (min-width: 60rem) {
    .columns { display: grid; grid-template-columns: 1fr 18rem; gap: 2rem; align-items: start; }
    section svg { max-height: 65vh; }
    svg text { font-size: 26px; stroke-width: 5px; } svg text.scale { font-size: 22px; }
    ol { columns: 2; column-gap: 2rem; } li { break-inside: avoid; }
  }
</style>`;

/** Forms of any other type would lose their fields on the way into the API. */
const form = (action: string, content: string) =>
  `<form method="post" action="${pageAddress}" enctype="multipart/form-data">
    <input type="hidden" name="action" value="${action}">${content}</form>`;

/**
 * The text is inserted as it is, so it must come from the app's own texts.
 */
const button = (text: string, kind = '') => `<button class="${kind}">${text}</button>`;

/**
 * Used on the pages for signed-in users, the event list and the map.
 */
const signOutForm = (language: Language) =>
  form('sign-out', button(appText('logout')[language], 'other'));

function livePage(language: Language, content: string): string {
  return htmlPage(language, pageTexts[language].title, style + content);
}

/**
 * The frame for the pages that are not the map. A refusal is escaped and announced as an alert
 * above the content; without one, no empty paragraph is left.
 */
function narrowPage(language: Language, content: string, refusal?: string): string {
  const alarm = refusal ? `<p role="alert" class="alarm">${escapeHtml(refusal)}</p>` : '';
  const heading = `<h1>${pageTexts[language].title}</h1>`;
  return livePage(language, `<main class="narrow">${heading}${alarm}${content}</main>`);
}

/**
 * After a refusal the typed email is filled in again, escaped because it comes straight from the
 * request. The password is never sent back.
 */
export function signInPage(language: Language, email = '', refusal?: string): string {
  // The attributes are inserted unescaped, so callers must escape values inside them.
  const field = (text: string, attributes: string) =>
    `<label>${text}<input required ${attributes}></label>`;
  const fields = [
    field(
      appText('email')[language],
      `type="email" name="email" autocomplete="username" value="${escapeHtml(email)}"`,
    ),
    field(
      appText('password')[language],
      'type="password" name="password" autocomplete="current-password"',
    ),
    button(appText('login')[language]),
  ];
  const introduction = `<p>${pageTexts[language].signIn}</p>`;
  return narrowPage(language, introduction + form('sign-in', fields.join('')), refusal);
}

/** For the second factor; the token says whose. */
export function codePage(language: Language, token: string, refusal?: string): string {
  // No cookie exists at this point, so the token has to travel in the form itself. When a code is
  // refused, the page is built again with the same token.
  const fields = `<input type="hidden" name="two_factor_token" value="${escapeHtml(token)}">
    <label>${appText('twoFactorCode')[language]}
      <input required autofocus name="code" autocomplete="one-time-code"></label>
    ${button(appText('twoFactorVerify')[language])}`;
  const introduction = `<p>${appText('twoFactorCodeRequired')[language]}</p>`;
  return narrowPage(language, introduction + form('code', fields), refusal);
}

export function eventsPage(language: Language, events: readonly Event[]): string {
  const texts = pageTexts[language];
  // Each event has a form of its own, so pressing its button sends just that event's id.
  const forms = events.map(({ id, name, event_date }) => {
    const day = formatDay(event_date, language);
    // The name comes from stored JSON that isn't checked here, so it may be missing or not be a
    // string. Both cases still give text that can be escaped.
    const content = `<input type="hidden" name="event_id" value="${escapeHtml(id)}">
      <h2>${escapeHtml(String(name ?? ''))}</h2><small>${day}</small>${button(texts.start)}`;
    return `<article>${form('start', content)}</article>`;
  });
  // With no events, only this sentence and the sign-out button remain.
  const introduction = `<p>${events.length > 0 ? texts.whichEvent : texts.noEvents}</p>`;
  return narrowPage(language, introduction + forms.join('') + signOutForm(language));
}

interface ShownMap {
  id: string;
  /**
   * As the user wrote it, not yet escaped. It may be empty, and then the page's title takes its
   * place.
   */
  eventName: string;
  /**
   * The readable code, already decrypted, as it goes into the QR code.
   */
  code: string;
  ends_at: string;
  riders: Rider[];
}

export function mapPage(language: Language, map: ShownMap): string {
  const texts = pageTexts[language];
  // The QR code, its label and the line of text below it all carry this same string.
  const joinText = LIVE_MAP_JOIN_PREFIX + map.code;
  const { viewBox, shape } = drawQrCode(joinText);
  // This sits inside a closed details element, so ending the map, which can't be undone, takes two
  // deliberate steps.
  const end = `<p>${texts.endMeans}</p>${form('end', button(texts.endNow, 'danger'))}`;
  // The alarm about the lost connection is sent hidden with the page, because its text could not
  // be fetched once the server is out of reach.
  return livePage(
    language,
    `<p id="lost" role="alert" class="alarm" hidden>${texts.lost}</p>
    <main>
      <h1>${escapeHtml(map.eventName || texts.title)}</h1>
      <div class="columns">
        <section data-map="${map.id}">${ridersOf(map, language)}</section>
        <aside class="code">
          <p>${texts.scan}</p>
          <svg viewBox="${viewBox}" role="img" aria-label="${joinText}"><path d="${shape}"/></svg>
          <code>${joinText}</code>
          <p><small>${texts.endsByItself(writeAway(Date.parse(map.ends_at), language))}</small></p>
          <details><summary>${texts.end}</summary>${end}</details>
          ${signOutForm(language)}
        </aside>
      </div>
    </main>
    <script src="${pageAddress}/renew.js" defer></script>`,
  );
}

/**
 * Gives the picture and the list below it, or a single sentence while nobody has joined.
 */
function ridersOf({ riders }: ShownMap, language: Language): string {
  const { picture, nobody, noPlaceYet } = pageTexts[language];
  if (riders.length === 0) return `<article>${nobody}</article>`;
  const rows = riders.map((rider) => {
    // The figures come from the last entry of the trail. A rider without any entry gets null for
    // both, just like one whose phone sent none.
    const { distance_m = null, elapsed_seconds = null } = rider.trail.at(-1) ?? {};
    // A missing figure becomes an empty array, which flat removes, so no stray separator is
    // written. With 1200 metres and no time, only the distance of 1.2 km appears.
    const figures = [
      distance_m === null ? [] : `${writeNumber(distance_m / 1000, language, 1)} km`,
      elapsed_seconds === null ? [] : byClock(elapsed_seconds, true),
    ].flat();
    const age = rider.placed_at ? writeAway(Date.parse(rider.placed_at), language) : noPlaceYet;
    // The dot takes its colour from colorOf, which ties the row to the rider in the picture.
    return `<li><i style="background: ${colorOf(rider)}"></i><b>${escapeHtml(rider.name)}</b>
      <span>${figures.join(' · ')}</span><small>${age}</small></li>`;
  });
  // Riders may have joined without sending a place. If no trail has a point there is nothing to
  // draw, and the list stands alone.
  const isDrawn = riders.some(({ trail }) => trail.length > 0);
  return `${isDrawn ? drawRiders(riders, picture) : ''}<ol>${rows.join('')}</ol>`;
}

/** "now", "20 seconds ago", "in 23 hours" */
function writeAway(instant: number, language: Language): string {
  const format = new Intl.RelativeTimeFormat(language, { numeric: 'auto' });
  // Negative for the past. Below a minute it is cut to tens towards zero: 27 seconds ago reads as
  // 20, and 7 seconds ago as "now".
  const seconds = (instant - Date.now()) / 1000;
  const distance = Math.abs(seconds);
  // A place comes every ten seconds: nobody wants to see each of them counted.
  if (distance < 60) return format.format(Math.trunc(seconds / 10) * 10, 'second');
  // Cut towards zero as well, so 150 seconds ago reads as two minutes.
  if (distance < 3600) return format.format(Math.trunc(seconds / 60), 'minute');
  // Hours are rounded, not cut: a map started ten seconds ago has 86,390 seconds left, or 23.997
  // hours, and should read 24 rather than 23.
  return format.format(Math.round(seconds / 3600), 'hour');
}

import { setImmediate as nextTurn } from 'node:timers/promises';
import { compareByName } from '@/features/athletes/model/rosterOrder';
import {
  boardTargetNumbers,
  boardText,
  hitsForTarget,
  isScoredByBoard,
  type ShotTotals,
  sessionTotals,
} from '@/features/shooting/model/dryFireBoard';
import { inOrderShot } from '@/features/shooting/model/sessionOrder';
import type { Shot } from '@/features/shooting/model/shot';
import {
  countHits,
  effectiveStance,
  isShotHit,
  PRONE_HIT_RADIUS,
  STANDING_HIT_RADIUS,
  TARGET_BLACK_RADIUS_UNITS,
} from '@/features/shooting/model/targetGeometry';
import type { Language } from '@/i18n/languages';
import { writePercent } from '@/shared/writeNumber';
import { formatDay } from './documentDays';
import { type DocumentTexts, documentTexts } from './documentTexts';
import { aboutEvent, athleteName, type EventDay, type SessionWithShots } from './readEventDay';
import { grey, makeRoom, margin, type Pdf, writePdf } from './writePdf';

const side = 94;
const gap = 10;
const targetsPerRow = 5;
const rowHeight = side + 22;
/** Of a session's title with its details. */
const headHeight = 40;

/** Every shooting of the event with its figures and its targets, one athlete after the other. */
export function shootingPdf(day: EventDay, language: Language): Promise<Buffer> {
  const { event, entries, sessions, athletes } = day;
  const bibs = new Map(entries.map(({ athlete_id, bib_number }) => [athlete_id, bib_number]));
  const byAthlete = [...Map.groupBy(sessions, ({ athlete_id }) => athlete_id)]
    .map(([id, own]) => ({
      athlete: athletes.get(id),
      bib: bibs.get(id),
      sessions: own.sort(inOrderShot),
    }))
    .sort((one, other) => compareByName(one.athlete ?? {}, other.athlete ?? {}, 'lastname'));
  return writePdf(event.name, aboutEvent(event, language), async (pdf) => {
    for (const { athlete, bib, sessions } of byAthlete) {
      makeRoom(pdf, 30 + headHeight + rowHeight);
      // Two athletes may have the same name.
      const title = [bib, athleteName(athlete)].filter(Boolean).join(' · ');
      pdf.font('bold').fontSize(14).text(title, margin).moveDown(0.3);
      for (const session of sessions) {
        drawSession(pdf, session, language);
        // A large event takes seconds, and others wait.
        await nextTurn();
      }
    }
  });
}

function drawSession(pdf: Pdf, session: SessionWithShots, language: Language): void {
  const texts = documentTexts[language];
  const shots = (session.shots ?? []).filter(isPlaced);
  const { session_date, session_time, type, wind, notes } = session;
  const title = [
    formatDay(session_date, language),
    session_time?.slice(0, 5),
    texts.shootingTypes[type] ?? type,
    totalsText(sessionTotals(session, shots), language),
  ];
  makeRoom(pdf, headHeight + rowHeight);
  pdf.font('bold').fontSize(10).text(title.filter(Boolean).join(' · '), margin);
  const { windFromLeft, windFromRight } = texts.spoken;
  const details = [
    wind && (wind < 0 ? windFromLeft : windFromRight).replace('{{strength}}', `${Math.abs(wind)}`),
    notes,
  ];
  const line = details.filter(Boolean).join(' · ');
  pdf.font('regular').fontSize(9);
  if (line) pdf.fillColor(grey).text(line).fillColor('black');

  const numbers = new Set(shots.map(({ target_number }) => target_number));
  for (const number of boardTargetNumbers(session.dry_fire_results)) numbers.add(number);
  const targets = [...numbers].sort((one, other) => one - other);
  for (let start = 0; start < targets.length; start += targetsPerRow) {
    makeRoom(pdf, rowHeight);
    const top = pdf.y + 4;
    for (const [place, number] of targets.slice(start, start + targetsPerRow).entries()) {
      const own = shots.filter(({ target_number }) => target_number === number);
      drawTarget(
        pdf,
        { x: margin + place * (side + gap), y: top },
        { session, number, own },
        texts,
      );
    }
    pdf.x = margin;
    pdf.y = top + rowHeight;
  }
  pdf.moveDown(0.5);
}

const isPlaced = ({ position_x, position_y, target_number }: Shot) =>
  [position_x, position_y, target_number].every(Number.isFinite);

/** "4/5 · 80%" */
export function totalsText({ hits, shots }: ShotTotals, language: Language): string {
  return shots === 0
    ? '0/0'
    : `${hits}/${shots} · ${writePercent(Math.round((hits / shots) * 100), language)}`;
}

interface Target {
  session: SessionWithShots;
  number: number;
  own: readonly Shot[];
}

function drawTarget(
  pdf: Pdf,
  { x, y }: { x: number; y: number },
  { session, number, own }: Target,
  texts: DocumentTexts,
): void {
  const unit = side / 100;
  const disc = (radius: number) => pdf.circle(x + side / 2, y + side / 2, radius * unit);
  disc(STANDING_HIT_RADIUS).lineWidth(0.5).stroke(grey);
  disc(TARGET_BLACK_RADIUS_UNITS).fill('#1c2026');
  disc(PRONE_HIT_RADIUS).lineWidth(0.8).stroke('white');
  for (const shot of own) {
    const isHit = isShotHit(shot, session.stance);
    pdf.circle(x + within(shot.position_x) * unit, y + within(shot.position_y) * unit, 2.6);
    pdf.lineWidth(0.6).fillAndStroke(isHit ? '#2fb36d' : '#e5484d', 'white');
  }
  const board = hitsForTarget(session.dry_fire_results, number);
  const result = isScoredByBoard(board, own.length)
    ? boardText(board)
    : `${countHits(own, session.stance)}/${own.length}`;
  const stance = texts.stances[effectiveStance(own[0]?.stance, session.stance)];
  pdf.fontSize(7).fillColor('black');
  const width = side + gap - 2;
  pdf.text(`${texts.target} ${number} · ${result}`, x - gap / 2, y + side, {
    width,
    align: 'center',
  });
  pdf.text(stance, x - gap / 2, y + side + 9, { width, align: 'center' });
}

/** A shot beside the square would lie on the next target. */
const within = (position: number) => Math.min(Math.max(position, 0), 100);

import { bundleForPage } from './bundleForPage';
import type { ClipPlan, Films } from './filmPage';
import type { Kestrova } from './journey';

declare const films: Films;

/** A file as a camera would write it; each picture shows its number. */
export async function makeFilm(kestrova: Kestrova, plan: ClipPlan): Promise<Buffer> {
  const { page, context } = await kestrova.openNewDevice();
  await page.evaluate(await bundleForPage("import './e2e/filmPage';"));
  const base64 = await page.evaluate(async (plan) => {
    await films.make('film.mp4', plan);
    return films.read('film.mp4');
  }, plan);
  await context.close();
  return Buffer.from(base64, 'base64');
}

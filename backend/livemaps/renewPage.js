// Runs in the page of a running live map, and shows every five seconds where everybody is.

const INTERVAL_MS = 5000;
const ANSWER_LIMIT_MS = 10_000;

async function renew() {
  const lost = document.getElementById('lost');
  const shown = document.querySelector('[data-map]');
  try {
    const answer = await fetch('/api/live-maps', { signal: AbortSignal.timeout(ANSWER_LIMIT_MS) });
    if (!answer.ok) throw new Error(`Answered with ${answer.status}`);
    const page = new DOMParser().parseFromString(await answer.text(), 'text/html');
    const next = page.querySelector('[data-map]');
    if (next?.dataset.map === shown.dataset.map) shown.replaceWith(next);
    else document.querySelector('main').replaceWith(page.querySelector('main'));
    lost.hidden = true;
    // The map has ended, or this browser was signed out.
    if (!next) return;
  } catch {
    lost.hidden = false;
  }
  setTimeout(renew, INTERVAL_MS);
}

setTimeout(renew, INTERVAL_MS);

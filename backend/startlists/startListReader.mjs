// Plain JavaScript: what loads TypeScript would take seconds over the PDF library.
import { arrayBuffer } from 'node:stream/consumers';
import { Worker } from 'node:worker_threads';
import { getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { tsImport } from 'tsx/esm/api';

/** In a thread of its own, since a bad PDF lets no timer of this one run; nor may it outlive the server. */
function limit({ longest, mostMemory }) {
  const guard = `
    const end = () => process.kill(process.pid, 'SIGKILL');
    setTimeout(end, ${longest});
    setInterval(() => process.memoryUsage.rss() > ${mostMemory} && end(), 20);`;
  new Worker(guard, { eval: true, execArgv: [], env: {} }).unref();
}

const { referenceYear, ...limits } = JSON.parse(process.argv[2]);
limit(limits);
const { pdfWords } = await tsImport('./pdfWords.ts', import.meta.url);
const { parseStartList } = await tsImport('./parseStartList.ts', import.meta.url);
try {
  const pages = await pdfWords(new Uint8Array(await arrayBuffer(process.stdin)), getDocument);
  process.send({ list: parseStartList(pages, referenceYear) });
} catch (error) {
  process.send({ problem: String(error) });
}

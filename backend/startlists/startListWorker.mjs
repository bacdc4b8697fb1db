// Plain JavaScript: what loads TypeScript would take seconds over the PDF library.
import { parentPort, workerData } from 'node:worker_threads';
import { getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { tsImport } from 'tsx/esm/api';

const { pdfWords } = await tsImport('./pdfWords.ts', import.meta.url);
const { parseStartList } = await tsImport('./parseStartList.ts', import.meta.url);

const pages = await pdfWords(workerData.pdf, getDocument);
parentPort.postMessage(parseStartList(pages, workerData.referenceYear));

import { Directory, File, Paths } from 'expo-file-system';
import type { Files } from './files.types';

const fileAt = (path: string) => new File(Paths.document, path);

function fileToWrite(path: string): File {
  const file = fileAt(path);
  file.parentDirectory.create({ intermediates: true, idempotent: true });
  return file;
}

export const files: Files = {
  documentsUri: Paths.document.uri.replace(/\/*$/, '/'),
  info: async (path) => {
    const { exists, size = 0, modificationTime = 0 } = fileAt(path).info();
    return exists ? { size, modifiedAt: new Date(modificationTime) } : null;
  },
  list: async (folder) => {
    const directory = new Directory(Paths.document, folder);
    return directory.exists ? directory.list().map((entry) => entry.name) : [];
  },
  readText: (path) => fileAt(path).text(),
  readBase64: (path) => fileAt(path).base64(),
  writeText: (path, text) =>
    fileToWrite(path).write(typeof text === 'string' ? text : text.join('')),
  copyFrom: (sourceUri, path) => new File(sourceUri).copy(fileToWrite(path), { overwrite: true }),
  move: (from, to) => fileAt(from).move(fileToWrite(to), { overwrite: true }),
  delete: async (path) => {
    const file = fileAt(path);
    if (file.exists) file.delete();
  },
};

/** For these the browser has an equal. */
const provided = ['StartListOcr', 'ExpoDocumentPicker'];

export const isNativeModuleAvailable = (name: string): boolean => provided.includes(name);

import type { KindRules } from './kindRules';
import { takeUploadedPhotos } from './uploadedPhotos';

export const equipment: KindRules = { prepare: takeUploadedPhotos('equipment') };

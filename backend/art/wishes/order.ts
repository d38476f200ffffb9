import type { Sheet } from '../sheet';
import type { Photo } from './photo';

/** What somebody asked a template for, and the sheet that it is drawn on. */
export type Order = {
  sheet: Sheet;
  /** What was typed or chosen, by the id of its field; empty if nothing was. */
  text: (id: string) => string;
  photos: Photo[];
  /** For the few words that a picture adds itself. */
  isEnglish: boolean;
};

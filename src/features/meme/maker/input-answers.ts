import type { MemeInputField, MemeInputSchema } from '../schema';

/** Field keys to what the user chose or wrote. */
export type Answers = Record<string, string | boolean>;

export const schemaDefaults = ({ fields }: MemeInputSchema): Answers =>
  Object.fromEntries(
    fields.map((field) => [field.key, field.default ?? (field.type === 'toggle' ? false : '')]),
  );

const isBlank = ({ key }: MemeInputField, answers: Answers) => {
  const answer = answers[key];
  return typeof answer !== 'string' || answer.trim() === '';
};

/** Whether a text is missing that the generator cannot do without. */
export const isBlocked = ({ fields }: MemeInputSchema, answers: Answers): boolean =>
  fields.some((field) => field.required && field.type === 'text' && isBlank(field, answers));

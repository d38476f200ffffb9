/** Money goes out as text, so that nobody calculates with its cents by accident. */
export const moneyText = (fen: number): string => (fen / 100).toFixed(2);

export const timeText = (time: number | null) => time && new Date(time).toISOString();

/**
 * Records hold money in whole fen, because sums of yuan with decimals are now and then a fen off.
 * Answers give yuan.
 */
export const toFen = (yuan: number): number => Math.round(yuan * 100);
export const toYuan = (fen: number): number => fen / 100;

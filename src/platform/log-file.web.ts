/** A browser keeps its console; there is no file to append to. */
export const appendToLogFile: typeof import('./log-file').appendToLogFile = () => {};

/** With it, the push service says that it has done what it was asked for. */
export const PUSH_SUCCESS_CODE = '10000';

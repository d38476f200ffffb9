/** How the check of card and face ended, by the SDK's own codes. It may answer others too. */
export const KycResultCode = {
  SUCCESS: 1000,
  SYSTEM_ERROR: 1001,
  INTERRUPTED: 1003,
  NETWORK_ERROR: 2002,
  DEVICE_TIME_ERROR: 2003,
  VERIFY_FAILED: 2006,
} as const;

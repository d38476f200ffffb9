/** The ids of texts by the codes of the server, which may send newer codes than these. */
type Labels = Partial<Record<string, string>>;

export const KYC_STATUS_LABEL: Labels = {
  NONE: 'gWjUPw' /* Not verified */,
  PENDING: 'BHON9C' /* Verifying */,
  VERIFIED: 'qXWlCZ' /* Verified */,
  FAILED: 'pcEtYh' /* Verification failed */,
};

export const UNKNOWN_EARNING_STATUS_LABEL = 'EgNTyk'; /* Unknown status */
export const EARNING_STATUS_LABEL: Labels = {
  PENDING_SETTLEMENT: 'wUUbmb' /* Pending */,
  SETTLED: 'kJ78rO' /* Credited */,
  REVERSED: '4v4sXa' /* Refunded */,
  FROZEN: 'QZFrEO' /* Under review */,
};

export const WITHDRAW_STATUS_LABEL: Labels = {
  PENDING: 'QZFrEO' /* Under review */,
  APPROVED: 'gVahB8' /* In progress */,
  REJECTED: '7wtsS4' /* Rejected */,
  COMPLETED: 'kJ78rO' /* Credited */,
  FAILED: 'dGB4Jp' /* Payout failed */,
};

/** By the `channel` of a withdrawal and the `accountType` of an account. */
export const WITHDRAW_CHANNEL_LABEL: Labels = {
  ALIPAY: 'j9ysCX' /* Alipay */,
  WECHAT_PAY: 'YVmhIw' /* WeChat Pay */,
  BANK_CARD: 'Xj1Xrs' /* Bank card */,
};

export const RECORD_TYPE_LABEL: Labels = {
  INCOME: 's2hg6o' /* New earning */,
  SETTLEMENT: 'jJZ7Yy' /* Settlement */,
  WITHDRAWAL_FREEZE: 'He_h3H' /* Held for withdrawal */,
  WITHDRAWAL_COMPLETE: 'WI6g-T' /* Withdrawal paid */,
  WITHDRAWAL_UNFREEZE: 'JZc6wf' /* Withdrawal returned */,
  REVERSAL: 'lcnke-' /* Refund deducted */,
  ADJUSTMENT: 'DmMiqj' /* Platform adjustment */,
  BONUS: 'Jfaaw2' /* Bonus */,
  PENALTY: 'UzLBlk' /* Penalty */,
};

export const WALLET_FIELD_LABEL: Labels = {
  WITHDRAWABLE: 'hBFslZ' /* Available */,
  PENDING_SETTLEMENT: 'wUUbmb' /* Pending */,
  FROZEN: 'q0RwZY' /* Frozen amount */,
  TOTAL_EARNINGS: 'DGsez2' /* Total earned */,
  TOTAL_WITHDRAWN: 'sSP8kq' /* Total withdrawn */,
};

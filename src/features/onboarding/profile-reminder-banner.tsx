/** Will remind people to complete their profile; there is no profile to edit yet. */
export function ProfileReminderBanner() {
  return null;
}

/** Will open the generation whose notification is tapped; none is sent yet. Returns its end. */
export function configureGenerationLocalNotifications(): () => void {
  return () => {};
}

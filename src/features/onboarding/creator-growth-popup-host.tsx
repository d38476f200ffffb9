/** Will show the campaign pop-ups for new creators; there are none yet. */
export function CreatorGrowthPopupHost(_props: { suspended?: boolean }) {
  return null;
}

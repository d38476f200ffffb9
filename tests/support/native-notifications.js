/**
 * What the app needs of the notification package, which does not load without a phone. As there, a
 * notification appears a moment after it was posted, once the app has said how.
 */
const shown = [];
let handler;

const take = (identifier) => {
  const index = shown.findIndex((each) => each.identifier === identifier);
  if (index >= 0) shown.splice(index, 1);
};

module.exports = {
  __esModule: true,
  AndroidImportance: { LOW: 4 },
  AndroidNotificationPriority: { LOW: 'low', DEFAULT: 'default' },
  getPermissionsAsync: async () => ({ granted: true, canAskAgain: true }),
  requestPermissionsAsync: async () => ({ granted: true, canAskAgain: true }),
  setNotificationChannelAsync: async () => null,
  setNotificationHandler(next) {
    handler = next;
  },
  async scheduleNotificationAsync(request) {
    setTimeout(async () => {
      await handler.handleNotification();
      take(request.identifier);
      shown.push(request);
      handler.handleSuccess(request.identifier);
    }, 20);
    return request.identifier;
  },
  cancelScheduledNotificationAsync: async () => {},
  dismissNotificationAsync: async (identifier) => take(identifier),
  getPresentedNotificationsAsync: async () => shown.map((request) => ({ request })),
  addNotificationResponseReceivedListener: () => ({ remove() {} }),
  getLastNotificationResponse: () => null,
  clearLastNotificationResponse() {},
};

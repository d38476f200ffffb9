import * as Device from 'expo-device';

/** What requests tell about the device: its system, and its model. */
export const deviceWords = (): string[] =>
  [
    [Device.osName, Device.osVersion],
    [Device.manufacturer, Device.modelName],
  ].map((words) => words.filter(Boolean).join(' '));

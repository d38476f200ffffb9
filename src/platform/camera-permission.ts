import { getCameraPermissionsAsync, requestCameraPermissionsAsync } from 'expo-image-picker';
import { Platform } from 'react-native';

export type PermissionAnswer = {
  granted: boolean;
  /** False once the user has refused for good; then only the system's settings help. */
  canAskAgain: boolean;
};

/** Before Android 10, the camera opens only for an app that may also write to the phone's storage. */
export const cameraNeedsStorage = Number(Platform.Version) < 29;

export const getCameraPermission = (): Promise<PermissionAnswer> => getCameraPermissionsAsync();
export const requestCameraPermission = (): Promise<PermissionAnswer> =>
  requestCameraPermissionsAsync();

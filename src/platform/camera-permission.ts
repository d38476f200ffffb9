import { getCameraPermissionsAsync, requestCameraPermissionsAsync } from 'expo-image-picker';

export type PermissionAnswer = {
  granted: boolean;
  /** False once the user has refused for good; then only the system's settings help. */
  canAskAgain: boolean;
};

export const getCameraPermission = (): Promise<PermissionAnswer> => getCameraPermissionsAsync();
export const requestCameraPermission = (): Promise<PermissionAnswer> =>
  requestCameraPermissionsAsync();

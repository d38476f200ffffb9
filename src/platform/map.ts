/*
 * Describes the part of the map SDK that the app uses and binds it to the native module AMap. The
 * calls go through nativeSdk, so in a build without that module each one rejects with
 * MissingSdkError instead of failing on import.
 */
import { nativeSdk } from './native-sdk';

export type MapLocation = { latitude: number; longitude: number };

type PrivacyStatus = { isReady: boolean; agreedPrivacyVersion?: string };

/**
 * Only id and name are certain. A caller that needs a position or a distance must cope with a
 * place that has none.
 */
export type MapPlace = {
  id: string;
  name: string;
  address?: string;
  /** Six digits; the first two name the kind of place. */
  typeCode?: string;
  distance?: number;
  provinceName?: string;
  cityName?: string;
  adName?: string;
  location?: MapLocation;
};

export type MapTip = { id: string; name: string; address?: string; location?: MapLocation };

export type MapAddress = { province: string; city: string; district: string; township: string };

/**
 * The browser's map has this same type, so a member added here must be added there too.
 */
export type MapSdk = {
  getPrivacyStatus(): Promise<PrivacyStatus>;
  setPrivacyConfig(config: {
    hasShow: boolean;
    hasContainsPrivacy: boolean;
    hasAgree: boolean;
    privacyVersion: string;
  }): Promise<void>;
  init(options: object): Promise<void>;
  setLocatingWithReGeocode(enabled: boolean): Promise<void>;
  getCurrentLocation(): Promise<MapLocation>;
  reGeocode(search: {
    location: MapLocation;
    radius: number;
    requireExtension: boolean;
  }): Promise<{ addressComponent?: MapAddress }>;
  searchNearby(search: {
    keyword: string;
    center: MapLocation;
    radius: number;
    /**
     * Type codes joined by "|", as in "120000|060400"; left out, it sets no limit on the kind of
     * place.
     */
    types?: string;
    pageSize: number;
  }): Promise<{ pois?: MapPlace[] }>;
  /**
   * Tips carry no distance or type, unlike the places of searchNearby.
   */
  getInputTips(search: { keyword: string; city?: string }): Promise<{ tips?: MapTip[] }>;
};

/** The map service: where the device is, what is there, and places by name. */
export const map = nativeSdk<MapSdk>('AMap');

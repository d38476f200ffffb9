export { DeviceInfoScreen as default } from '@/features/settings/information/device-info-screen';

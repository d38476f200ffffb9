import { showComingSoon } from '@/components/ui/toast';

/** Saves a QR code to the photos, for WeChat to scan. There is no album yet, and it says so. */
export async function saveQrAndOpenWeChat(_imageUrl: string): Promise<boolean> {
  showComingSoon();
  return false;
}

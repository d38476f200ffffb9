import { withScreenTheme } from '@/components/ui/screen-theme';
import { AddressListScreen } from '@/features/address/address-list-screen';

export default withScreenTheme(AddressListScreen, 'light');

import { withScreenTheme } from '@/components/ui/screen-theme';
import { AddressEditScreen } from '@/features/address/edit/address-edit-screen';

export default withScreenTheme(AddressEditScreen, 'light');

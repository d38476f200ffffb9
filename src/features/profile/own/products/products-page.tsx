import { useLingui } from '@lingui/react';
import { PackageIcon } from 'phosphor-react-native/src/icons/Package';

import { EmptyState } from '@/components/ui/empty-state';
import { ListFooter } from '@/components/ui/list-footer';
import { LoadError } from '@/components/ui/load-error';
import { pageLoader } from '@/data/paging';
import { useCreatorProducts } from '@/features/product/managed/queries';
import type { OwnProduct } from '@/features/product/managed/schema';
import { ProductGridCardSkeleton } from '@/features/product/product-grid-card';
import { joinPages } from '@/lib/joined-pages';
import { queryView } from '@/lib/query-view';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { CollapsingGrid, type ProfilePage } from '../collapsing-grid';
import { ProductItem } from './product-item';

/** What the user has made into products, whatever their state. */
export function ProductsPage({ page }: { page: ProfilePage }) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const query = useCreatorProducts();
  const view = queryView(query);
  const open = ({ id }: OwnProduct) =>
    navigation.push({ pathname: '/product/[id]', params: { id } });
  return (
    <CollapsingGrid
      empty={
        view === 'ready' ? (
          <EmptyState
            icon={PackageIcon}
            title={_('eHzjHU' /* Your products will show up here */)}
          />
        ) : (
          <LoadError
            onRetry={query.refetch}
            title={_('mHimrR' /* Couldn't load your products */)}
          />
        )
      }
      footer={<ListFooter marksEnd query={query} />}
      isLoading={view === 'loading'}
      items={joinPages(query.data?.pages, productsOf)}
      keyOf={({ id }) => `product-${id}`}
      onEndReached={pageLoader(query)}
      onRefresh={query.refetch}
      page={page}
      renderCell={(product) => <ProductItem onPress={open} product={product} />}
      renderSkeleton={() => <ProductGridCardSkeleton />}
      testID="profile-products"
    />
  );
}

const productsOf = ({ data }: { data: OwnProduct[] }) => data;

import { useState } from 'react';
import { ScrollView } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Button } from '@/components/ui/button';
import { Input } from '@/components/ui/input';
import { Typography } from '@/components/ui/typography';
import { getLogger } from '@/lib/logger';
import { kyc } from '@/platform/kyc';

import { getKycMetaInfo, getKycTextConfig, getKycUIConfig } from './sdk';

const logger = getLogger('KYC');

/** For engineers: tries the SDK by hand, with the id of a check that the server has opened. */
export function KycDebugScreen() {
  const insets = useSafeAreaInsets();
  const [metaInfo, setMetaInfo] = useState('');
  const [certifyId, setCertifyId] = useState('');
  const [result, setResult] = useState('');

  const readMetaInfo = async () => {
    try {
      setMetaInfo(await getKycMetaInfo());
    } catch (error) {
      logger.error('getMetaInfo failed', error);
      setMetaInfo(describe(error));
    }
  };
  const verify = async () => {
    const id = certifyId.trim();
    if (!id) return;
    try {
      const options = { ui: getKycUIConfig(), text: getKycTextConfig() };
      setResult(JSON.stringify(await kyc.verify(id, options), null, 2));
    } catch (error) {
      logger.error('verify failed', error);
      setResult(describe(error));
    }
  };

  return (
    <ScrollView
      className="flex-1 bg-background"
      contentContainerClassName="gap-4 px-page-gutter"
      contentContainerStyle={{ paddingTop: insets.top + 16, paddingBottom: insets.bottom + 24 }}
      keyboardShouldPersistTaps="handled"
    >
      <Typography role="heading" weight="bold">
        KYC 原生桥调试
      </Typography>
      <Button onPress={readMetaInfo}>获取 MetaInfo</Button>
      <Typography className="text-xs" numberOfLines={6} selectable>
        {metaInfo || '（点上面按钮采集设备 metaInfo）'}
      </Typography>
      <Input
        autoCapitalize="none"
        autoCorrect={false}
        onChangeText={setCertifyId}
        placeholder="粘贴服务端返回的 certifyId"
        value={certifyId}
      />
      <Button onPress={verify}>发起 verify</Button>
      <Typography className="text-xs" selectable>
        {result || '（verify 结果显示在这里）'}
      </Typography>
    </ScrollView>
  );
}

const describe = (error: unknown) =>
  `error: ${error instanceof Error ? error.message : String(error)}`;

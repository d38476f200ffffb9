import { ok, signedIn } from './core/answers';
import type { Feature } from './core/feature';

/** Names the WeChat chat for a question about an order, a product or anything else. */
export const customerService: Feature = ({ api }) => {
  api.get('/app/customer-service/link', (call) => {
    signedIn(call);
    const { source, orderId, productId } = call.req.query();
    const subject = [source, orderId ?? productId].filter(Boolean).join('-');
    return ok({ url: `https://work.weixin.qq.com/kfid/${subject}` });
  });
};

import { type Fields, record } from './core/answer-fields';

/** Only that it worked. */
const NOTHING = record('');
/** A text or a number, or a record with fields of its own. */
const ANYTHING = null;
const PICTURE = null;

const pageOf = (items: Fields | null) => record('nextCursor', { items });
const numberedPageOf = (items: Fields | null) => record('page pageSize total', { items });

const person = record('id name username image');
const disclosure = 'aiDisclosure? isAiGenerated?';
const picture = record(`url width height ${disclosure}`);
const postWork = record(
  `id title imageUrl imageWidth imageHeight unavailable templateId ${disclosure}`,
);
const sourcePost = record('id title content', { images: picture, postWorks: postWork });
const post = record(
  `id title content rootPostId tags publishedAt createdAt viewerLiked viewerSaved likeCount
  saveCount reblogCount comments commentsEnabled pinned`,
  {
    author: person,
    images: picture,
    postWorks: postWork,
    reblogOf: record('title contentPreview', { author: person, root: sourcePost }),
  },
);
const mixedItem = record('', { data: post });
const reply = record('id parentId* content createdAt viewerLiked likeCount', {
  author: person,
  replyToUser: record('name'),
});
const comment = record('id content createdAt viewerLiked likeCount', {
  author: person,
  replyToUser: record('name'),
  replies: reply,
});

const recipe = 'inputs defaultAspectRatio promptTemplate* editablePrompt* promptMeta*';
const template = record(`id title description cover kind hidePromptEditor ${recipe}`);
const templateSummary = record('id title cover coverWidth? coverHeight? defaultAspectRatio');
const work = record(
  `id title image ratio? status rejectReason draftPostId sourceTaskId templateId templateKind?
  tags generationInfo publishedAt authorName authorAvatar communityId commentsEnabled
  ${disclosure}`,
  { 'author?': record('id username name avatar'), 'pinnedTemplate?': record(recipe) },
);
const ownWork: Fields = new Map([...work, ...record('createdAt')]);
const workSummary = record('id title image ratio authorName authorAvatar likes');
const topicItem = record('type', {
  'work*': record('id title image ratio authorName authorAvatar likes postId* publishedAt*'),
  'template*': templateSummary,
});
const topicSummary = record('id key title image imageWidth? imageHeight? itemCount phase', {
  previews: record('type id title cover'),
});
const task = `id phase status needsContinuePolling progress? resultUrl* workId workStatus? errorCode*
  credits? templateTitle templateCover`;
const followed = record('id username displayUsername name image worksCount followersCount');
const liked = record('liked likeCount');
const saved = record('saved savedCount');
const storedPicture = record('assetId url');
const publication = record('status rejectReason');
const asset = record('id assetId name url width height contentType createdAt');

const cutOut = record('runId status', {
  'outputAsset*': record('available url contentType'),
  'error*': record('code message'),
});

const address = record(
  'id receiverName receiverPhone province city district street detailAddress label isDefault',
);

const priceSummary = record('version status', {
  display: record('amount isFrom'),
  listPrice: record('min'),
  'wholesaleOffer*': record('unitPrice'),
});
const product = record(
  `id title price status listedAt userId categorySlug creatorWholesaleMinQuantity isFlashEligible
  totalSales?`,
  {
    'owner?': record('id name username image totalSales'),
    skus: record('id productId color size skuMaterial skuType skuCode price isActive'),
    images: record('id url imageType color_identifier side isMain sortOrder width? height?'),
    'priceSummary?': priceSummary,
    'params?': record('label value'),
  },
);
const listedProduct = record('id title status price color salesCount?', {
  images: record('id url imageType isMain sortOrder'),
  priceSummary,
  '_count?': record('skus'),
  skus: record('salesCount?'),
});
const managedProduct = record(
  `id title description price status skuCategory userId ownerName ownerUsername createdAt updatedAt`,
  {
    colors: record('colorIdentifier displayName hexValue isActive isDeleted'),
    images: record('id url imageType isMain isSystemSeeded sortOrder'),
    permissions: record(
      `canChangeStatus canEditPrice canEditTitle canEditDescription canDeleteProduct
      canToggleColorActive canAppendImages canReorderImages canSetMainCover canDeleteImages
      minPrice maxPrice wholesalePrice`,
    ),
  },
);
const productTemplate = record(
  `slug canvasConfig draftImages placementPresets cmykDarken? proofLutUrl? price costPrice
  sellingPoint?`,
  {
    'printCombos?': record('key displayName surfaces price costPrice'),
    'surfaces?': record('key displayName'),
    colors: record('colorIdentifier displayName hexValue previewImageUrl'),
  },
);
const mockup = record(
  `id kind category side color imageUrl target_quad? bodyRect? shadow? lateralWrap? clothFusion?
  prebuilt?`,
);

const cart = record('', {
  items: record('id skuId quantity selected invalidReason', {
    product: record('id title coverImage', { creator: record('id name image') }),
    sku: record('price isAvailable color size material'),
  }),
  summary: record('totalCount validCount selectedCount selectedQuantity selectedAmount'),
});
const sharedItem = record('skuId quantity invalidReason', {
  product: record('id title coverImage'),
  sku: record('color size material price isAvailable'),
});
const preview = record('subtotal total applicable pricingFingerprint serverTime', {
  discounts: record('type label amount flashSaleOwnerId* flashCampaignId* endsAt* stockLeft*'),
  shipping: record('amount freeReason'),
  appliedCoupon: record('couponId userCouponId couponCode name amount source stackWithBulk'),
  lineItems: record(
    `skuId productId productName quantity unitPrice subtotal skuLabel flashQuantity regularQuantity
    flashCampaignId flashSaleOwnerId`,
  ),
  warnings: record('code message'),
});

const orderItem = record('id productId productName productImage price quantity', {
  skuSpecsJson: record('color size material?'),
});
const listedOrder = record(
  `id orderNumber status totalAmount orderCreateTime originalAmount? shippingAmount?
  discountSnapshot? orderPaidTime? receiver? receiverPhone? detailAddress? shippingOrder?
  shippingVendorName? payments?`,
  { creator: record('name username? image'), items: orderItem },
);
const order = record(
  `id orderNumber status totalAmount originalAmount? shippingAmount discountSnapshot orderCreateTime
  orderPaidTime receiver receiverPhone detailAddress shippingOrder shippingVendorName`,
  {
    creator: record('name username? image'),
    items: orderItem,
    payments: record('id method amount paidAt transactionId'),
  },
);
const paymentStatus = record('orderId status totalAmount? orderCreateTime?');

const afterSale = `id orderId orderNumber reasonCode reasonLabel stage approvalMode status createdAt
  firstHandledAt lastHandledAt endedAt version`;

const listedEarning = record(
  `id orderId status formulaVersion commissionRate commissionAmount receivedAt betaProductId?
  grossAmount? wholesaleAmount? costAmount? thirdPartyFee? netProfit? createdAt? expectSettleAt?
  settledAt? creator?`,
);
const earning = record(
  `id orderId betaProductId status formulaVersion grossAmount wholesaleAmount costAmount
  thirdPartyFee netProfit commissionRate commissionAmount createdAt receivedAt expectSettleAt
  settledAt`,
  { creator: record('username displayUsername') },
);
const account = 'accountType holderNameMask bankName bankBranch bankCardNoMask isPublicAccount';
const withdrawal = record(
  `id withdrawNo status amount fee actualAmount channel remark rejectReason failReason thirdPartyNo
  createdAt approvedAt rejectedAt completedAt failedAt`,
  { accountSnapshot: record(account), 'kycSnapshot?': record('realNameMask idNumberMask') },
);

const ownProfile = 'id name image description';
const username = record('username displayUsername canChange');
const onboarding = record('profileReminderSeenAt completedGuides');
const preferences = record('service? community?');

const memeCase = record('id title imageUrl seriesKey templateId slotValues');
const avatarTask = record('taskId');

/**
 * What the server promises to answer: the `data` of each route. Nothing else leaves the stand-in, so
 * that the app relies on no more.
 */
export const contract: Record<string, Fields | null> = {
  'POST /upload': record('assetId'),
  'GET /addresses': address,
  'GET /addresses/default': address,
  'GET /addresses/suggestions': record('accountPhone pairs', {
    phones: record('phone'),
    receiverNames: record('name'),
  }),
  'POST /addresses/parse': record(
    'receiverName? receiverPhone? province? city? district? street? detailAddress? label?',
  ),
  'POST /addresses': NOTHING,
  'PUT /addresses/:id': NOTHING,
  'PUT /addresses/:id/default': NOTHING,
  'DELETE /addresses/:id': NOTHING,
  'GET /districts': ANYTHING,

  'GET /metadata/app-images/:slug': record('', {
    items: record('id mediaType imageUrl* videoUrl* linkUrl?'),
  }),
  'POST /app/check-update': record('hasUpdate forceUpdate', {
    latest: record(
      'versionName versionCode apkUrl apkSize apkMd5 storeUrl storeScheme releaseNotes',
    ),
  }),
  'GET /app/customer-service/link': record('url'),
  'GET /metadata/legal': ANYTHING,
  'GET /metadata/legal/:slug': record('title subtitle? effectiveDate lastUpdated content'),
  'POST /activity/photos': record('url'),

  'GET /browse-history': pageOf(
    record('id productId lastViewedAt', {
      product: record('title imageUrl? price isOffline', { 'priceSummary?': priceSummary }),
    }),
  ),
  'POST /browse-history': NOTHING,
  'DELETE /browse-history': NOTHING,
  'DELETE /browse-history/all': NOTHING,

  'GET /cart': cart,
  'DELETE /cart': cart,
  'POST /cart/items': cart,
  'POST /cart/items/batch': record('added skipped', { cart }),
  'DELETE /cart/items/batch': record('', { cart }),
  'PATCH /cart/items/:id': cart,
  'DELETE /cart/items/:id': cart,
  'PUT /cart/items/:id/sku': cart,
  'POST /cart/share-collections': record('id title shareUrl itemCount'),
  'GET /cart/share-collections/:id': record('title', {
    owner: record('name image'),
    summary: record('itemCount'),
    items: sharedItem,
  }),
  'PATCH /cart/share-collections/:id': NOTHING,
  'POST /checkout/preview': preview,

  'POST /orders': record('orderId nextAction'),
  'GET /orders': listedOrder,
  'GET /orders/stats': ANYTHING,
  'GET /orders/:id': order,
  'GET /orders/:id/logistics': record(
    `number mainStatus mainStatusText subStatus subStatusText expressCompanyName expressCompanyLogo
    takeTime courier courierPhone`,
    { tracks: record('time desc areaName mainStatus subStatus') },
  ),
  'GET /orders/:id/status': paymentStatus,
  'GET /payment/status': paymentStatus,
  'POST /orders/:id/pay': record('orderId paymentId payOrderId? payData? payDataType? wayCode'),
  'POST /orders/:id/cancel': NOTHING,
  'POST /orders/:id/confirm': NOTHING,

  'GET /orders/:orderId/after-sales/options': record(
    `orderId policyVersion eligible ineligibleReason existingAfterSaleId stage approvalMode
    imagesRequired maxImages maxDescriptionLength autoRefundDeadline applicationDeadline
    refundableAmount guidance`,
    { reasons: record('ruleId code label descriptionRequired') },
  ),
  'POST /orders/:orderId/after-sales/images': record('assetId previewUrl expiresAt'),
  'POST /orders/:orderId/after-sales': record('id status approvalMode version existing'),
  'GET /orders/:orderId/after-sales/images/:assetId': PICTURE,
  'GET /after-sales/:id/images/:assetId': PICTURE,
  'GET /after-sales': numberedPageOf(record(afterSale)),
  'GET /after-sales/:id': record(`${afterSale} description policyVersion`, {
    images: record('assetId url'),
    timeline: record('id type note actor at'),
    refunds: record('id amount currency method status submittedAt confirmedAt message'),
    order: record(
      `status fulfillmentStatus productionStartedAt paidAt shippedAt confirmedAt totalAmount
      refundedAmount`,
    ),
  }),

  'GET /metadata/catalog': record('sizeOrder', {
    categories: record('key label slug'),
    materials: record('key label description?'),
  }),
  'GET /products/:id': product,
  'GET /products/:id/colors': record('colorIdentifier displayName hexValue sortOrder isActive'),
  'GET /size-tables/:slug': record('', {
    sizeInfo: record('headers', {
      data: record('size length? shoulder? chest? hem? sleeve? cuff?'),
    }),
    suggestion: record('female? male?'),
  }),
  'GET /discounts': record('minQuantity discountPercentage isEnabled'),
  'GET /product-templates': record('', { templates: productTemplate }),
  'GET /product-templates/:slug': productTemplate,
  'GET /print-on-demand/templates': record('', {
    templates: record('id slug name price minPrice? previewImageUrl?', {
      colors: record('previewImageUrl'),
    }),
  }),
  'GET /mockups': record('', { mockups: mockup }),
  'POST /beta-products/print-on-demand': record('productId'),
  'GET /creator/products': listedProduct,
  'GET /beta-products/:id': managedProduct,
  'PATCH /beta-products/:id': NOTHING,
  'PATCH /beta-products/:id/status': NOTHING,
  'DELETE /beta-products/:id': NOTHING,
  'POST /beta-products/:id/images': NOTHING,
  'PATCH /beta-products/:id/images/order': NOTHING,
  'PATCH /beta-products/:id/images/:imageId/main': NOTHING,
  'DELETE /beta-products/:id/images/:imageId': NOTHING,
  'PATCH /beta-products/:id/colors/:colour/active': NOTHING,

  'GET /search': record('degraded?', {
    'products*': record('total', {
      items: record(
        'id status? title price salesCount mainImageUrl mainImageWidth mainImageHeight',
        { 'creator?': record('username name displayUsername verified') },
      ),
    }),
    'shops*': record('total', {
      items: record(
        `id username displayUsername name avatarUrl? verified profession? productCount totalSales`,
      ),
    }),
  }),
  'GET /search/history': record('', { items: record('id keyword') }),
  'DELETE /search/history': NOTHING,
  'GET /search/hot': record('', { items: record('keyword') }),
  'GET /search/suggest': record('degraded?', { items: record('type keyword') }),

  'GET /gallery/feed': record('hasMore* nextCursor*', {
    items: (item) => ('data' in item ? mixedItem : post),
  }),
  'GET /gallery/feed/tag': pageOf(mixedItem),
  'GET /gallery/categories': record('key name sortOrder'),
  'GET /gallery/me/category-order': record('categoryKeys'),
  'PUT /gallery/me/category-order': record('categoryKeys'),
  'GET /gallery/tags/hot': record('name'),
  'GET /gallery/communities': record('', {
    communities: record('id title subtitle tags coverUrl postingEnabled accent', {
      works: record('id image'),
    }),
  }),
  'GET /gallery/posts': pageOf(post),
  'GET /gallery/features': pageOf(topicSummary),
  'GET /gallery/home/features': pageOf(topicSummary),
  'GET /gallery/features/:key': record('id key title subtitle? image tag?', { items: topicItem }),
  'GET /gallery/features/:key/items': pageOf(topicItem),
  'GET /gallery/search/works': record('hasMore', { works: workSummary }),

  'GET /gallery/templates/popular': record('templateId creatorCount'),
  'GET /gallery/templates': pageOf(template),
  'GET /gallery/templates/:id': template,
  'GET /gallery/template-style-families': record('key name'),
  'POST /gallery/match': record('hasMore', {
    results: record(
      'templateId kind title description editablePrompt? displayImage? cover defaultAspectRatio',
    ),
  }),
  'POST /gallery/match/prepare': storedPicture,
  'POST /gallery/match-uploads': ANYTHING,
  'POST /gallery/uploads': storedPicture,
  'GET /gallery/credits': ANYTHING,
  'POST /gallery/credits/quote': record('canAfford cost balance'),
  'GET /gallery/tasks': record('hasRunning', { items: record(`${task} createdAt finishedAt`) }),
  'GET /gallery/tasks/:id': record(task),
  'POST /gallery/tasks': record('taskId'),
  'POST /gallery/tasks/:id/retry': record('taskId'),
  'POST /gallery/tasks/:id/dismiss-notification': NOTHING,

  'GET /gallery/posts/:id': post,
  'POST /gallery/posts': post,
  'PATCH /gallery/posts/:id': NOTHING,
  'PUT /gallery/posts/:id/like': liked,
  'DELETE /gallery/posts/:id/like': liked,
  'PUT /gallery/posts/:id/save': saved,
  'DELETE /gallery/posts/:id/save': saved,
  'POST /gallery/posts/:id/reblog': NOTHING,
  'GET /gallery/posts/:id/comments': record('nextCursor', { comments: comment }),
  'POST /gallery/posts/:id/comments': NOTHING,
  'PUT /gallery/posts/:id/comments/:commentId/like': record('liked likeCount?'),
  'DELETE /gallery/posts/:id/comments/:commentId/like': record('liked likeCount?'),
  'GET /gallery/drafts': ANYTHING,
  'GET /gallery/drafts/:id': ANYTHING,
  'PATCH /gallery/drafts/:id': NOTHING,
  'DELETE /gallery/drafts/:id': NOTHING,

  'GET /gallery/work-images/:workId': PICTURE,
  'GET /gallery/works/:id': work,
  'GET /gallery/me/publications': ownWork,
  'POST /gallery/works/:id/view': NOTHING,
  'POST /gallery/works/:id/archive': NOTHING,
  'PATCH /gallery/works/:id/visibility': publication,
  'POST /gallery/works/publish': record('status rejectReason postId'),

  'GET /gallery/users/:username': record(
    `id username displayUsername name image banner description postsCount worksCount likesReceived
    followersListVisible followingListVisible`,
  ),
  'GET /gallery/users/:username/posts': pageOf(post),
  'GET /gallery/users/:username/works': pageOf(work),
  'GET /gallery/users/:username/follows': pageOf(followed),
  'GET /gallery/me/followers': pageOf(followed),
  'GET /gallery/me/following': pageOf(followed),
  'GET /gallery/me/liked-posts': pageOf(post),
  'GET /gallery/follows/state': ANYTHING,
  'GET /gallery/follows/counts': record('followers following'),
  'POST /gallery/follows': NOTHING,
  'DELETE /gallery/follows/:id': NOTHING,

  'GET /user-assets': pageOf(asset),
  'POST /user-assets': record('', { asset: record('id assetId url width? height? contentType?') }),
  'PATCH /user-assets/:id': NOTHING,
  'DELETE /user-assets/:id': NOTHING,
  'POST /user-assets/:id/touch': NOTHING,
  'POST /image/segmentations': cutOut,
  'GET /image/segmentations/:id': cutOut,

  'GET /inbox': record('nextCursor', {
    messages: record(
      `id type category? title body link imageUrl? avatarUrl? actorId? actorUsername? actorName?
      taskId? workId? taskErrorCode? readAt createdAt`,
    ),
  }),
  'GET /inbox/unread-count': ANYTHING,
  'POST /inbox/read': record('unreadCount'),
  'GET /push/preferences': preferences,
  'POST /push/preferences': preferences,

  'GET /wallet/me': record(
    `withdrawableBalance pendingSettlement frozenBalance totalEarnings totalWithdrawn updatedAt
    withdrawalRequiresKyc?`,
  ),
  'GET /balance-records': numberedPageOf(
    record('id recordType walletField changeAmount balanceAfter remark createdAt'),
  ),
  'GET /earnings': numberedPageOf(listedEarning),
  'GET /earnings/:id': earning,
  'GET /payout-accounts': record(`id isDefault ${account}`),
  'POST /payout-accounts': NOTHING,
  'DELETE /payout-accounts/:id': NOTHING,
  'PATCH /payout-accounts/:id/default': NOTHING,
  'GET /withdrawals': numberedPageOf(withdrawal),
  'GET /withdrawals/:id': withdrawal,
  'POST /withdrawals': record('id'),
  'GET /kyc/me': record('status realNameMask idNumberMask failReason verifiedAt'),
  'POST /kyc/app-init': record('certifyId'),
  'POST /kyc/app-result': record('passed subCode?'),

  'GET /creator-verifications': record('verified verifiedAt taskCompleted communityQrcode'),
  'POST /creator-verifications/upgrade': NOTHING,
  'GET /creator-growth': record(
    'hasEverCreatedPod taskCompleted verified creatorUpgradeEligible serverTime',
    {
      pendingPopupEvents: record(
        'eventId type createdAt expiresAt campaignId sourceProductId? sourceOrderId*',
      ),
      flashSale: record(
        `campaignId canParticipate participationStatus quotaTotal quotaRemaining
        windowDurationSeconds personalStartsAt personalEndsAt`,
      ),
    },
  ),
  'POST /creator-growth/popup-events/:id/acknowledge': NOTHING,

  'GET /meme/home': record('', {
    sections: record('kind key title subtitle?', {
      'cases*': memeCase,
      'series*': record('key title interaction', { goodCases: memeCase }),
    }),
  }),
  'GET /meme/series/:key': record('', {
    series: record('key title subtitle? interaction', {
      goodCases: memeCase,
      templates: record('id title previewUrl canvasUrl', {
        slots: record('key maxLen defaultValue'),
      }),
      'inputSchema?': record('supportsExclude? supportsRandom', {
        fields: record('key label type options* default? required? maxLen?'),
      }),
    }),
  }),
  'POST /meme/series/:key/generate': record('message?', {
    candidates: record('id display slots meta?'),
  }),
  'GET /meme/mbti/quiz': record('total', {
    questions: record('text', { options: record('index text') }),
  }),
  'GET /meme/mbti/personas': record('', { personas: record('code cn?') }),
  'POST /meme/mbti/quiz/submit': ANYTHING,
  'POST /meme/mbti/avatar': avatarTask,
  'GET /meme/mbti/avatar/:taskId': record(
    'status resultUrl* errorCode* subtitle? needsContinuePolling pollIntervalMs?',
  ),
  'POST /meme/mbti/avatar/:taskId/regenerate': avatarTask,

  'GET /user/profile': record(`${ownProfile} galleryBanner* creatorVerified`),
  'PATCH /user/profile': ANYTHING,
  'GET /username': username,
  'PUT /username': username,
  'POST /username/available': record('available'),
  'GET /avatars': record('', { series: record('key name', { avatars: record('id url slug') }) }),
  'PATCH /user/avatar': record('image'),
  'POST /gallery/avatar': record('assetId'),
  'POST /gallery/banner': record('publishedUrl? url'),
  'GET /user/onboarding': onboarding,
  'PATCH /user/onboarding': onboarding,
  'GET /shop/:username': record('id username name image'),
  'GET /shop/:username/products': pageOf(
    record('id title price status mainImageUrl mainImageWidth mainImageHeight'),
  ),

  'GET /moderation/blocks': record('userId name avatar blockedAt'),
  'POST /moderation/blocks': NOTHING,
  'DELETE /moderation/blocks/:userId': NOTHING,
  'POST /moderation/reports': NOTHING,
  'GET /app/attribution/binding': record('bound'),
  'POST /app/attribution/bind': record('partnerName? couponIssued', {
    coupon: record('name discountType discountValue minOrderAmount? maxDiscountAmount? validUntil'),
  }),
};

/** What the stand-ins for other apps say, in English, Simplified and Traditional Chinese. */
const WORDS = `
Phone number|本机号码|本機號碼
Sign in to Parvelo with this number?|用这个号码登录 Parvelo？|用這個號碼登入 Parvelo？
By signing in, you accept its terms and privacy policy.|登录即同意用户协议和隐私政策|登入即同意使用者條款和隱私權政策
Agree and Sign In|同意并登录|同意並登入
Other methods|其他方式|其他方式
WeChat|微信|微信
Parvelo asks for your name and picture.|Parvelo 想获取你的昵称和头像|Parvelo 想取得你的暱稱和頭像
Allow|允许|允許
Decline|拒绝|拒絕
Cancel|取消|取消
Opened by Parvelo.|由 Parvelo 打开|由 Parvelo 開啟
Customer service chat|客服会话|客服對話
Pay order|支付订单|支付訂單
Pay|支付|付款
Pay and leave|付完直接离开|付完直接離開
Payment fails|支付失败|付款失敗
This can no longer be paid.|这笔款现在不能付了|這筆款現在不能付了
Alipay|支付宝|支付寶
Phone|电话|電話
Send this picture to a chat|把图片发给朋友|把圖片傳給朋友
Share this picture to Moments|把图片发到朋友圈|把圖片發到朋友圈
Send to a chat|发给朋友|傳給朋友
Share to Moments|发到朋友圈|發到朋友圈
Fail|发送失败|傳送失敗
Send|发送|傳送
Back to Parvelo|返回 Parvelo|返回 Parvelo
Allow Parvelo to take pictures?|允许 Parvelo 拍照吗？|允許 Parvelo 拍照嗎？
While using the app|使用期间允许|使用期間允許
Don't allow|不允许|不允許
Allow Parvelo to send notifications?|允许 Parvelo 发送通知吗？|允許 Parvelo 傳送通知嗎？
Allow Parvelo to see your photos?|允许 Parvelo 访问你的照片吗？|允許 Parvelo 存取你的照片嗎？
Allow Parvelo to save pictures?|允许 Parvelo 保存图片吗？|允許 Parvelo 儲存圖片嗎？
Allow all|全部允许|全部允許
Select photos|选择照片|選取照片
Select one more photo|再选一张照片|再選一張照片
Done|完成|完成
Allow Parvelo to use your location?|允许 Parvelo 使用位置信息吗？|允許 Parvelo 使用位置資訊嗎？
Precise|精确位置|精確位置
Approximate|大致位置|大概位置
Location|位置信息|位置資訊
Turn on|开启|開啟
Browser|浏览器|瀏覽器
Settings|设置|設定
Package installer|安装程序|安裝程式
Do you want to update this app?|要更新这个应用吗？|要更新這個應用程式嗎？
Update|更新|更新
Identity check|实名认证|實名認證
What does the camera see?|镜头看到了什么？|鏡頭看到了什麼？
Card and face match|证件与人脸一致|證件與臉部相符
They don't match|两者不一致|兩者不符
Leave the check|退出认证|離開認證
No connection|没有网络|沒有網路
Wrong time on the phone|手机时间不对|手機時間不正確
Camera fails|镜头故障|鏡頭故障`;

/**
 * The order must match the columns of WORDS, because a language's position here is the column that
 * is read: "zh-Hant" is 2, so "Pay" becomes "付款". A page language that is not listed gives -1,
 * which finds no column, and the text stays as it was.
 */
const LANGUAGES = ['en', 'zh-Hans', 'zh-Hant'];
/**
 * Each row is filed under its English column, so a text must match that column to the letter,
 * punctuation included, to be translated. Changing a label where a dialog is opened means changing
 * it here too, or it stays English. Texts are looked up line by line, so a phrase and a name can
 * share one text when a line break parts them. The separator "|" cannot occur within a phrase.
 */
const lines = new Map(WORDS.split('\n').map((line) => [line.split('|')[0], line.split('|')]));

/** Other apps speak the language of the page. What is not in the list, such as a name, stays. */
export const inPageLanguage = (text: string): string =>
  text
    .split('\n')
    .map((line) => lines.get(line)?.[LANGUAGES.indexOf(document.documentElement.lang)] ?? line)
    .join('\n');

/** Each character of Simplified Chinese that the stand-in's texts use, and the Traditional one. */
const PAIRS =
  '验驗证證码碼对對请請检檢后後试試获獲过過错錯数數机機号號这這个個绑綁账帳邮郵户戶内內录錄频頻没沒换換种種权權张張图圖' +
  '订訂单單时時间間区區转轉创創发發价價减減运運递遞揽攬经經输輸签簽员員离離开開厂廠从從达達货貨营營点點电電话話问問题題' +
  '拨撥锁鎖样樣满滿载載连連里裡层層装裝双雙贴貼纸紙仅僅两兩猫貓画畫设設计計学學给給么麼选選吗嗎质質择擇帮幫说說应應们們' +
  '义義几幾费費来來参參励勵别別买買为為热熱卖賣关關红紅书書写寫线線动動谁誰带帶着著条條报報万萬变變体體颜顏凑湊还還边邊' +
  '属屬于於细細长長岁歲队隊圆圓绘繪复復国國风風简簡够夠赞讚评評论論实實认認现現顺順预預宝寶维維护護终終适適马馬灵靈楼樓' +
  '词詞会會结結东東删刪门門刚剛宽寬链鏈标標缘緣柜櫃缩縮进進览覽头頭围圍调調识識键鍵总總笔筆浅淺车車举舉绿綠审審荐薦奖獎' +
  '兴興备備欢歡蓝藍页頁归歸产產库庫档檔处處与與栏欄状狀态態继繼续續违違担擔坏壞负負责責黄黃读讀声聲盘盤顶頂闭閉铺鋪称稱' +
  '强強轻輕记記视視财財断斷伤傷讯訊钟鐘随隨传傳隐隱将將办辦确確优優额額抢搶购購喷噴规規鲜鮮纳納独獨级級华華栋棟广廣联聯' +
  '详詳务務暂暫狮獅云雲栖棲筑築陈陳师師业業纯純绒絨卫衛脑腦锦錦鲤鯉艺藝妈媽礼禮赚賺钱錢职職仓倉领領厨廚饭飯构構净淨阳陽' +
  '气氣愿願乐樂团團帐帳树樹鸽鴿节節极極积積丰豐纠糾铁鐵墙牆腻膩壳殼听聽觉覺旧舊裤褲温溫赶趕飞飛练練伞傘场場馆館缝縫贪貪' +
  '檐簷软軟压壓弯彎凉涼镜鏡见見劲勁养養块塊厢廂涂塗鸦鴉夸誇爱愛该該静靜挂掛谢謝习習尔爾颗顆鱼魚咸鹹闹鬧罗羅滚滾獭獺鲸鯨' +
  '鹅鵝宠寵兽獸脸臉叠疊饰飾叶葉渐漸虫蟲鸟鳥镇鎮戏戲闲閒浇澆轨軌观觀凶兇侧側环環砖磚帘簾晕暈厅廳烧燒测測瘾癮捡撿课課迟遲' +
  '灯燈蚂螞蚁蟻藓蘚园園喂餵钩鉤邻鄰觅覓摊攤榈櫚晒曬雾霧较較贵貴远遠烟煙桥橋涨漲拥擁脚腳弹彈屉屜饿餓专專飘飄药藥币幣赠贈' +
  '纹紋匀勻涤滌绳繩炉爐闷悶麦麥摆擺';

/** What a character alone does not tell, from long to short. */
const WORDS: [RegExp, string][] = [
  [/治愈/g, '療癒'],
  [/游戏/g, '遊戲'],
  [/面包/g, '麵包'],
  [/头发/g, '頭髮'],
  [/干(?=净|花|燥)|(?<=[晾烘晒])干/g, '乾'],
  [/不干(?!净)/g, '不幹'],
  [/(?<=[一两三几这那每])只/g, '隻'],
  [/松(?!鼠|树|果|林)/g, '鬆'],
  [/制(?=作|成|品|造)|(?<=[定复印])制/g, '製'],
  [/准(?=备)|(?<=标)准/g, '準'],
  [/计划/g, '計劃'],
  [/标志/g, '標誌'],
  [/征集/g, '徵集'],
  [/重复/g, '重複'],
  [/周(?=[末一二三四五六日])|(?<=[一两上下])周/g, '週'],
];

const characters = new Map<string, string>();
for (let index = 0; index < PAIRS.length; index += 2)
  characters.set(PAIRS.charAt(index), PAIRS.charAt(index + 1));

/** Good enough for sample texts: character by character, but for a few words. */
export function toTraditional(text: string): string {
  const worded = WORDS.reduce(
    (result, [simplified, word]) => result.replace(simplified, word),
    text,
  );
  return worded.replace(/\p{Script=Han}/gu, (character) => characters.get(character) ?? character);
}

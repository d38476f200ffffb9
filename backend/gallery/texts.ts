/** What the community writes. Everything is kept short, and records are put together from it. */
import type { StyleName } from '../art/artwork';
import type { Product } from '../art/garments';

/** Category, further tags and titles for each style of art; the last title is English. */
const ABOUT = {
  mascot:
    '萌宠|治愈 手绘|今天也要好好吃饭/上班搭子已就位/它说它不想努力了/口袋里的小动物|My tiny coworker',
  monster: '插画|怪兽 原创角色|起床气本人/周一的我们/怪兽也要排队/它只吃坏心情|Monday crew',
  cubist: '插画|人像 色块|侧脸和正脸/她有两种天气/看见你了/半张脸的秘密|Two sides of her',
  smiley: '插画|笑脸 彩虹|今天心情是黄色/花也在笑/彩虹出口/先笑一个|Good mood only',
  bauhaus: '几何|极简 海报|圆和方吵了一架/格子里的秩序/积木城市/四分之一圆|Quarter circles',
  poster: '文字|海报 字体|大字报/一个字就够了/贴在工位上/今日宜|Big words',
  groovy: '几何|复古 花朵|七零年代的地板/花和棋盘格/晃来晃去/唱片封套|Dance floor',
  riso: '几何|孔版 叠色|三个颜色叠一叠/印歪了也好看/圆点和红/油墨味|Misregistered',
  badge: '插画|户外 徽章|周末登山队/露营胸章/去外面走走/湖边俱乐部|Weekend club',
  midcentury: '几何|装饰画 叶子|客厅少一张画/叶子和圆/暖气片上方/慢下来的形状|Above the sofa',
  aura: '几何|渐变 光|傍晚六点的光/没有形状的心情/晕开/日食练习|Six p.m. light',
  repeat: '插画|图案 布料|可以做成裙子/桌布预定/重复也很好看/满印测试|Print it everywhere',
  bouquet: '植物|花 手绘|给自己买花/花瓶里的五月/不会谢的那种/路边捡的灵感|Flowers for me',
  cutouts: '植物|剪纸 色块|叶子标本/剪刀和彩纸/一格一片叶/海藻还是羽毛|Paper leaves',
  mushrooms: '植物|蘑菇 森林|雨后第三天/不能吃但能穿/森林小灯/蘑菇三兄弟|After the rain',
  butterfly: '植物|昆虫 标本|停在袖口/左右对称强迫症/翅膀有眼睛/夏天的标本|Wing study',
  koi: '国风|锦鲤 好运|转发的那种鱼/池塘俯视图/红白各一条/好运在水里|Lucky pond',
  birds: '插画|小鸟 树枝|开会/三只刚刚好/枝头八卦/早起的鸟|Morning meeting',
  fruit: '美食|水果 夏天|冰箱里的夏天/切开才知道/甜度刚好/今日水果|Fruit of the day',
  sunset: '风景|日落 复古|最后一班太阳/海边没有信号/开车去看日落/橙色下班|Last light',
  'ink-mountains': '国风|水墨 山水|山在雾里/留白比较贵/一叶小船/远山如墨|Mountains in mist',
  village: '风景|小镇 房子|外婆家的方向/山坡上的红屋顶/慢车终点站/云走得很慢|Red roofs',
  city: '风景|夜景 城市|加班看到的月亮/哪一扇是你的窗/末班地铁之后/城市睡前|Lights still on',
  waves: '国风|海浪 日出|浪一层一层/青海波练习/海平线上/潮水上涨|Row after row',
  desert: '风景|沙漠 仙人掌|干燥但快乐/仙人掌不需要拥抱/热浪/公路边|Dry and happy',
  window: '植物|窗台 日常|窗台上的小世界/今天有太阳/不出门的旅行/房间朝南|South window',
  thing: '美食|复古 小物|喜欢的小东西/旧物新画/桌上有什么/今日份快乐|Small joys',
  stickers: '插画|贴纸 手账|六张一套/贴满电脑/手账素材/撕下来就能用|Sticker sheet',
  planets: '星空|宇宙 星球|住在哪颗星球/土星很忙/睡前宇宙/轨道练习|Saturn is busy',
  arcana: '星空|塔罗 金线|抽到一张/月亮说慢一点/今晚的牌/金线和夜|Card of the night',
  pixels: '像素|游戏 复古|八位机的下午/满血复活/药水喝完了/存档点|Save point',
  papercut: '国风|剪纸 窗花|过年提前了/外婆的手艺/红纸和剪刀/窗上的花|Window flower',
  sketch: '植物|线稿 盆栽|养不死的植物/浇水提醒/线稿先行/阳台新成员|Hard to kill',
} satisfies Record<StyleName, string>;

type Subject = { category: string; tags: string[]; titles: string[]; english: string };
export const SUBJECTS = Object.fromEntries(
  Object.entries(ABOUT).map(([style, text]) => {
    const [category = '', tags = '', titles = '', english = ''] = text.split('|');
    return [style, { category, tags: tags.split(' '), titles: titles.split('/'), english }];
  }),
) as Record<StyleName, Subject>;

export const WORK_NOTES = [
  '画了两个晚上，终于舍得放出来。',
  '配色改了十几版，最后还是回到第一版。',
  '打算印在帆布袋上，有人想一起吗？',
  '小尺寸更好看，适合做贴纸。',
  '第一次试这种风格，请多指教。',
  '存了很久的草稿，今天把它画完了。',
  '想看它出现在马克杯上。',
  '原图是手机里一张很糊的照片，没想到能变成这样。',
  '灵感来自楼下那家店的招牌。',
  '提示词很短，剩下的交给运气。',
  '送给一个最近很累的朋友。',
  '底色换成深色会更好看吗？纠结中。',
];
export const ENGLISH_NOTES = [
  'Took me two evenings. Worth it.',
  'Thinking of putting this on a tote.',
  'Same idea, fewer colours.',
  'Made this on the train home.',
  'Would you wear it in black or white?',
  'First try with this style.',
];

export const PRODUCT_NOTES: Record<Product, string[]> = {
  tee: [
    '洗了五次没掉色，放心穿。',
    '平时穿 M，这件选了 L，宽松一点更有感觉。',
    '布料比想象中厚，领口很挺。',
  ],
  hoodie: [
    '后背印大图，前面留白，刚刚好。',
    '里面有一层薄绒，降温那天正好到。',
    '帽子很有型，图案在兜上面一点点。',
  ],
  tote: ['能放下 14 寸电脑和一把伞。', '带去菜场，老板问我在哪买的。', '背带长度刚好，可以肩背。'],
  cap: ['图案做小一点更好看，别贪大。', '头围大的朋友也能戴，后面可以调。'],
  mug: ['工位新成员，同事已经下单同款。', '机洗了两周，图案还是很清楚。'],
  'phone-case': [
    '镜头边上要留空，图案往下移一点。',
    '全包边，手感是磨砂的。',
    '换了新壳，假装换了新手机。',
  ],
};

/** Posts without any picture. */
export const MUSINGS = [
  '大家做帆布袋会留多少白边？我总怕印得太满。',
  '刚收到第一笔收益，八块六。截图发给我妈了。',
  '深色衣服上的浅色线条，最细能到多细？求有经验的人说说。',
  '有没有人和我一样，画完就不敢再看第二眼。',
  '问一个很小的问题：你们给作品起名字要多久？',
  '今天把三年前的画翻出来重画了一遍，进步是有的，头发是没的。',
  '第一次有陌生人穿我画的衣服，在地铁上，隔着两节车厢。',
  '灵感枯竭的时候你们会做什么？我已经把冰箱擦了两遍。',
  '想找人一起做一套城市主题的贴纸，你画你家，我画我家。',
  '尺码表看不懂的举手。',
  '有人试过把孩子的涂鸦印出来吗？想做给外婆。',
  '打样到了，颜色比屏幕暗一点点，下次要提亮。',
  '周末市集有人去吗？我在靠门那排，桌布是绿的。',
  '原来背景透明的图才好印。走了一个月弯路，留给后来的人。',
  '你们的第一件作品卖给了谁？我的卖给了我自己。',
  '同一张图，白色卖了十二件，黑色卖了一件。审美是公平的。',
  '在想要不要开始画系列，还是想到什么画什么。',
  '求推荐适合新手的模板，最好一张照片就能出效果。',
  '朋友说我的画很像我。不知道是不是夸奖。',
  '下雨天适合把草稿箱清一清。',
  '给猫看了我画的它，它走了。',
  '画了一百张了。没有什么特别的事发生，但我很高兴。',
  '今天的目标：只用两个颜色。',
  '早上好，今天也慢慢来。',
];

export const COMMENTS = [
  '配色好舒服',
  '想要同款',
  '已存，准备印一件',
  '这个适合做手机壳',
  '好可爱，看了三遍',
  '求模板',
  '求出贴纸',
  '第一眼就喜欢',
  '细节好多，放大看很值',
  '这个系列还有吗？',
  '沙色的衣服配它应该很好看',
  '看完心情好了一点',
  '构图学到了',
  '已经发给朋友了，她说要两件',
  '等一个卫衣版',
  '名字起得真好',
  'Love the colours',
  'This on a tote, please',
  'So calm. Saved.',
];
export const REPLIES = [
  '谢谢喜欢',
  '模板在热门里，第二个',
  '下周出成品图',
  '在画了在画了',
  '白色和沙色都试过，白色更清爽',
  '有的，点我主页',
  '我也这么觉得',
  'Thank you!',
];

export const REBLOGS = [
  '太喜欢了，转给需要的人',
  '同款颜色我也要',
  '',
  '学习一下构图',
  '存起来慢慢看',
];

/** Handle, name and what they say about themselves. */
export const MEMBERS = [
  'aju|阿橘|画橘猫的人，家里没有猫',
  'shanyue|山月|只画山，偶尔画月亮',
  'mika|Mika|Prints, plants and too much coffee',
  'baicai|一颗白菜|把晚饭画下来',
  'xiaoye|陈小野|周一到周五上班，周末是插画师',
  'mumu|木木不困|像素画，八位机，不睡觉',
  'qiudaoyu|秋刀鱼|慢慢画，慢慢卖',
  'leotan|Leo Tan|Poster person',
  'bantang|半糖去冰|甜的东西都归我画',
  'norakim|Nora Kim|Shapes, mostly circles',
  'chengzi|橙子汽水|配色是第一生产力',
  'zhoumo|周末愉快|徽章收藏 600+',
  'ruantang|小熊软糖|毛茸茸的都可爱',
  'jonas|Jonas|Drawing maps of places I miss',
  'shisan|十三|国风，剪纸，外婆教的',
  'laozheng|老郑画画|五十二岁开始学画',
  'yunduo|云朵工厂|每天生产一朵云',
  'abu|阿布|布料设计，什么都想做成布',
  'chloe|Chloe|Flowers for people who forget to water',
  'douhua|豆花|咸的',
  'lulu|一只鹿|森林、蘑菇和雨',
  'moyu|墨鱼仔|水墨练习中',
  'tuzi|兔子警长|抓到好看的就转发',
  'kenji|Kenji|Two colours are enough',
  'nanfang|南方有雨|窗台和植物',
  'xiaoman7|小满七月|贴纸交换，私信我',
  'feifei|菲菲不飞|飞机上画的都算数',
  'erhao|二号仓库|旧收音机、磁带、相机',
  'amber|Amber|Sunsets on everything',
  'heitang|黑糖|黑白灰也很热闹',
  'dashu|大树|户外，徒步，画徽章',
  'yoyo|Yoyo|塔罗和星星',
  'fanfan|饭饭|干饭第一名',
  'jiujiu|九九|一百天画一百张，第 64 天',
  'tutu|涂涂|孩子的涂鸦归档处',
  'parvelo|Parvelo 小报|活动、打样和新模板',
];

/** Many more people who look, like and write a word now and then; every pair is a name. */
export const MOODS = [
  '慢吞吞的',
  '会发光的',
  '不加糖的',
  '爱睡觉的',
  '路过的',
  '圆滚滚的',
  '想出门的',
  '没带伞的',
  '认真的',
];
export const BEINGS = [
  '土豆',
  '海獭',
  '吐司',
  '仙人掌',
  '鲸鱼',
  '月亮',
  '芋圆',
  '松鼠',
  '拖鞋',
  '汽水',
  '豆包',
  '柿子',
  '企鹅',
  '面条',
  '纸飞机',
  '年糕',
  '水母',
  '小行星',
  '橡皮',
  '麻雀',
];

/** Key, name. The name is also the tag of the posts that belong to it. */
export const CATEGORIES = [
  'illustration|插画',
  'pets|萌宠',
  'guofeng|国风',
  'plants|植物',
  'scenery|风景',
  'food|美食',
  'shapes|几何',
  'stars|星空',
  'pixels|像素',
  'words|文字',
  'musings|碎碎念',
];

/** Id, title, what it is for, accent, tags. */
export const COMMUNITIES = [
  'pets|毛孩子画室|把它印在所有地方|#F2A541|萌宠 手绘',
  'outfits|上身返图|收到了，穿出门了|#F26B5E|穿搭 返图',
  'guofeng|新国风|老手艺，新样子|#B3272D|国风 剪纸 水墨',
  'balcony|阳台植物|养不活的就画下来|#5B8E7D|植物 花',
  'shapes|几何与像素|方的圆的都欢迎|#3D5A80|几何 像素',
  'stickers|贴纸交换|多印了一张，寄给你|#8C5FD0|贴纸 手账',
  'night|深夜闲聊|睡不着的人都在这|#2E6F95|碎碎念',
  'news|公告栏|活动、打样和新模板|#08788E|公告',
];

/** Key, title, subtitle, tag, styles of its items. All of these are running. */
export const TOPICS = [
  'summer|把夏天穿在身上|海边、西瓜，和不想收的晚霞|夏天|sunset waves fruit',
  'workday|打工人的精神状态|画出来就好多了|怪兽|mascot monster poster',
  'milk-tea|一杯奶茶的时间|甜的、热的、带气泡的|美食|thing fruit stickers',
  'courtyard|新中式小院|山水、锦鲤和窗花|国风|ink-mountains papercut koi',
  'indoor-forest|在家种一片森林|不用浇水的那种|植物|bouquet mushrooms sketch cutouts',
  'save-point|像素复活计划|请投币继续|像素|pixels groovy',
  'look-up|抬头看见星星|今晚的牌和明天的轨道|星空|planets arcana',
  'old-radio|复古电台|磁带 A 面，第一首|复古|groovy thing badge',
  'to-the-hills|周末去山里|带上水，别带电脑|户外|badge village desert',
  'gymnastics|几何体操|圆形热身，方形放松|几何|bauhaus midcentury riso',
  'good-morning|早安贴纸|贴在冰箱上的那种好心情||smiley stickers',
  'poster-club|Poster Club|One word, one colour, one wall|海报|poster aura riso',
  'birdwatching|枝头观察|今天来了三只|小鸟|birds butterfly',
];

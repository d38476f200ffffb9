/** What the community writes. Everything is kept short, and records are put together from it. */
import type { StyleName } from '../art/artwork';
import type { Product } from '../art/garments';
import { bilingual, bilingualLines } from '../core/wording';

/**
 * Each line holds one note, Chinese to the left of ' = ' and English to the right. Keep that sign
 * out of both halves, because it marks where one language ends and the other begins. The English
 * speaks in its own voice and need not match word for word: '十几版', more than ten versions, becomes
 * 'Ten color versions'. No note names a motif, so each can stand beside whatever picture it is
 * given; a note about a cat could not.
 */
export const WORK_NOTES = bilingualLines(`
  画了两个晚上，终于舍得放出来。 = Took me two evenings. Worth it.
  配色改了十几版，最后还是回到第一版。 = Ten color versions later, I am back at the first.
  打算印在帆布袋上，有人想一起吗？ = Thinking of putting this on a tote. Anyone else?
  小尺寸更好看，适合做贴纸。 = Better small. It wants to be a sticker.
  第一次试这种风格，请多指教。 = First try with this style.
  存了很久的草稿，今天把它画完了。 = An old draft that I finished today.
  想看它出现在马克杯上。 = I would like to see it on a mug.
  原图是手机里一张很糊的照片，没想到能变成这样。 = It began as a blurry photo on my phone.
  灵感来自楼下那家店的招牌。 = Borrowed from the shop sign downstairs.
  提示词很短，剩下的交给运气。 = A short prompt, and luck did the rest.
  送给一个最近很累的朋友。 = For a friend who has been tired lately.
  底色换成深色会更好看吗？纠结中。 = Would a dark ground be better? I cannot decide.
  同一个想法，少用两种颜色。 = Same idea, fewer colors.
  在回家的地铁上画的。 = Made this on the train home.
  黑色和白色，你会穿哪件？ = Would you wear it in black or white?
  放大看，角落里藏了一个小东西。 = Look closely. There is something in the corner.
  孩子选的颜色，我不敢改。 = My child chose the colors. I dare not change them.
  打印出来贴墙上一周了，还没看腻。 = A week on my wall, and I still like it.
  本来是三张，删到只剩这一张。 = There were three. Only this one stayed.
  线条故意留了一点抖。 = The lines shake a little, on purpose.
  已经有人问能不能做成抱枕，能。 = Someone asked for a cushion. Yes, of course.
  下雨没出门，就画了这个。 = Rain, no plans, so this happened.
  先放出来，周末再改。 = Out it goes. I will mend it at the weekend.
  画的时候一直在听同一首歌。 = One song on repeat the whole time.
  这个系列的第四张，还差两张。 = Number four of the series. Two to go.
  改了一版更干净的，去掉了背景。 = A cleaner version, without the background.
  朋友说像我，我觉得更像她。 = She says it looks like me. I say it looks like her.
  印小一点放在胸口，刚好。 = Print it small, on the chest.
  颜色是从一张旧邮票上吸的。 = The colors come from an old stamp.
  送人之前先给你们看看。 = A present. You get to see it first.
`);

/** What people say of a product that arrived. */
export const PRODUCT_NOTES: Record<Product, string[]> = {
  tee: bilingualLines(`
    洗了五次没掉色，放心穿。 = Five washes, and the colors are still there.
    平时穿 M，这件选了 L，宽松一点更有感觉。 = I took one size up. Looser is better.
    布料比想象中厚，领口很挺。 = Thicker than I thought, with a firm collar.
    穿去上班，被问了三次链接。 = Wore it to work and was asked for the link three times.
    终于有一件胸前不是标志的衣服。 = Finally a shirt without a logo on it.
    和裤子的颜色意外地配。 = Goes with these trousers, to my surprise.
    图案边缘很干净，近看也经得住。 = Clean edges, even up close.
    给爸妈各买了一件，他们自己穿着去拍照了。 = One each for my parents. They went to have a photo taken.
    夏天就靠它了。 = This is my summer, then.
    肩线刚好，不用再改。 = The shoulders sit right.
    白色不透，这点很重要。 = White, and not see-through. That matters.
    衣柜里最常被拿出来的一件。 = The one I reach for most.
    画的时候就想着穿它去海边。 = I drew it with the beach in mind.
    第一次穿自己画的衣服出门，走路都不一样。 = First time out in a shirt I drew. I walk differently.
  `),
  hoodie: bilingualLines(`
    后背印大图，前面留白，刚刚好。 = Large on the back, nothing in front. Just right.
    里面有一层薄绒，降温那天正好到。 = Soft inside, and it came on the first cold day.
    帽子很有型，图案在兜上面一点点。 = The hood keeps its shape, and the print sits above the pocket.
    被妹妹拿走了，只好再下一单。 = My sister took it. I ordered another.
    袖子够长，可以把手缩进去。 = Sleeves long enough to hide my hands.
    穿着赶了两个早班飞机，很舒服。 = Two early flights in it. Comfortable.
    颜色比照片里再沉一点，更好看。 = A little deeper than in the picture, and nicer.
    教练问我们队服在哪做的。 = The coach asked where we had our team hoodies made.
  `),
  tote: bilingualLines(`
    能放下 14 寸电脑和一把伞。 = Holds a 14-inch laptop and an umbrella.
    带去菜场，老板问我在哪买的。 = The man at the market asked where I got it.
    背带长度刚好，可以肩背。 = The straps are long enough for my shoulder.
    装满书也没变形。 = Full of books and still in shape.
    布是硬挺的，能自己站着。 = Firm cloth. It stands by itself.
    上班用它，买菜也用它。 = For work, and for groceries.
    洗完晾干，图案没裂。 = Washed and dried, no cracks in the print.
    去图书馆的固定搭配。 = My library bag.
    同事以为是展览周边。 = People think it is from a museum shop.
    里面要是有个小口袋就完美了，自己缝了一个。 = It lacked a small pocket, so I sewed one in.
    两个人一起画的，一人一个。 = We drew it together. One each.
    送老师的，上面是全班的签名。 = For our teacher, with the names of the whole class.
  `),
  cap: bilingualLines(`
    图案做小一点更好看，别贪大。 = Keep the print small on a cap.
    头围大的朋友也能戴，后面可以调。 = Fits large heads, too. It adjusts at the back.
    遮阳，也遮没洗的头发。 = Good against sun and bad hair days.
    帽檐不软不硬，刚好能压弯。 = The brim bends just as far as you like.
    晨跑的人都认识我了。 = The morning runners know me by it now.
    洗过一次，帽形还在。 = Washed once, still in shape.
    小小一个图，很多人没发现。 = A small print. Most people miss it.
  `),
  mug: bilingualLines(`
    工位新成员，同事已经下单同款。 = New at my desk. Two colleagues ordered the same.
    机洗了两周，图案还是很清楚。 = Two weeks of dishwasher, and the print is still sharp.
    容量刚好一杯拿铁。 = Takes exactly one latte.
    早上先看到它，再看到工作。 = The first thing I see at work.
    给老板也做了一个，图案不一样。 = I made one for my boss. With another picture.
    杯壁厚，茶凉得慢。 = Thick walls. The tea stays warm.
    把手能放下三根手指。 = Room for three fingers in the handle.
    两个杯子，终于不会拿错了。 = Two mugs, and no more mix-ups.
  `),
  cushion: bilingualLines(`
    客人还没坐下，先把它抱起来了。 = Guests pick it up before they sit down.
    摸起来比照片里软。 = Softer than it looks.
    颜色和屏幕上看到的一样。 = The colors match what I saw on screen.
    正反两张图，一周翻一次面。 = A picture on each side. I turn it once a week.
    猫已经占了，只好再下一单。 = The cat has taken it. I ordered another.
    洗过三次，没掉色，也没变形。 = Three washes, and it has kept its colors and its shape.
    拍照的时候，它比沙发好看。 = In photos it looks better than the sofa.
    和朋友做了一对，拼起来是一张图。 = My friend has the other half of the picture.
    第三个了，每个季节换一张图。 = My third. One for every season.
    给妈妈做的，上面是她养的花。 = For my mother, with her own flowers on it.
    午睡全靠它，同事也来借。 = I nap on it at work. So do my colleagues.
    拉链藏得很好，枕着不硌。 = The zip is well hidden. Nothing pokes your ear.
  `),
};

/** Posts without any picture. */
export const MUSINGS = bilingualLines(`
  大家做帆布袋会留多少白边？我总怕印得太满。 = How much margin do you leave on a tote? I always fear I fill it up.
  刚收到第一笔收益，八块六。截图发给我妈了。 = My first earnings: 8.60. I sent my mum a screenshot.
  深色衣服上的浅色线条，最细能到多细？求有经验的人说说。 = How thin can light lines be on dark cloth? Asking those who know.
  有没有人和我一样，画完就不敢再看第二眼。 = Does anyone else finish a drawing and never dare to look again?
  问一个很小的问题：你们给作品起名字要多久？ = A small question: how long does it take you to name a work?
  今天把三年前的画翻出来重画了一遍，进步是有的，头发是没的。 = Redrew a picture from three years ago. I have more skill and less hair.
  第一次有陌生人穿我画的衣服，在地铁上，隔着两节车厢。 = Saw a stranger wear my shirt for the first time, two carriages away.
  灵感枯竭的时候你们会做什么？我已经把冰箱擦了两遍。 = What do you do without ideas? I have cleaned the fridge twice.
  想找人一起做一套城市主题的贴纸，你画你家，我画我家。 = Looking for people to make city stickers with. You draw yours, I draw mine.
  尺码表看不懂的举手。 = Hands up if you cannot read size charts.
  有人试过把孩子的涂鸦印出来吗？想做给外婆。 = Has anyone printed a child's drawing? It is for grandma.
  打样到了，颜色比屏幕暗一点点，下次要提亮。 = The sample came. A little darker than the screen, so next time lighter.
  周末市集有人去吗？我在靠门那排，桌布是绿的。 = Who is at the weekend market? I am by the door, with the green tablecloth.
  原来背景透明的图才好印。走了一个月弯路，留给后来的人。 = Pictures without a background print best. It took me a month to learn.
  你们的第一件作品卖给了谁？我的卖给了我自己。 = Who bought your first piece? I bought mine.
  同一张图，白色卖了十二件，黑色卖了一件。审美是公平的。 = Same picture: twelve sold in white, one in black. Taste is fair.
  在想要不要开始画系列，还是想到什么画什么。 = Should I start a series, or go on drawing what comes to mind?
  求推荐适合新手的模板，最好一张照片就能出效果。 = Which template suits a beginner? One photo should be enough.
  朋友说我的画很像我。不知道是不是夸奖。 = A friend says my drawings look like me. I am not sure it was praise.
  下雨天适合把草稿箱清一清。 = Rainy days are for clearing out drafts.
  给猫看了我画的它，它走了。 = I showed my cat its portrait. It left.
  画了一百张了。没有什么特别的事发生，但我很高兴。 = A hundred drawings. Nothing happened, but I am happy.
  今天的目标：只用两个颜色。 = Goal for today: two colors only.
  早上好，今天也慢慢来。 = Good morning. Take it slowly today, too.
`);

/**
 * Short remarks from people looking at a work. Some mention a color or a product, such as 'this
 * blue' or the hoodie, without knowing the picture they are put under. Questions such as '求模板'
 * have a fitting line in REPLIES, but the two lists are separate and nothing here links a question
 * to its answer, so a new question does not need a reply of its own, and lines can be added to
 * either list alone.
 */
export const COMMENTS = bilingualLines(`
  配色好舒服 = Love the colors
  想要同款 = I want one, too
  已存，准备印一件 = Saved. This goes on a shirt.
  这个适合做抱枕 = Would make a good cushion
  好可爱，看了三遍 = So cute, I looked three times
  求模板 = Which template is this?
  求出贴纸 = Stickers, please
  第一眼就喜欢 = Liked it at first sight
  细节好多，放大看很值 = So many details. Zoom in.
  这个系列还有吗？ = Are there more in this series?
  沙色的衣服配它应该很好看 = This on a sand-colored shirt
  看完心情好了一点 = I feel a little better now
  构图学到了 = Learned something from this layout
  已经发给朋友了，她说要两件 = Sent it to a friend. She wants two.
  等一个卫衣版 = Waiting for the hoodie
  名字起得真好 = What a good title
  印在帆布袋上吧，求你了 = This on a tote, please
  好安静，收藏了 = So calm. Saved.
  这个蓝色是怎么调的？ = How did you get this blue?
  我家那只一模一样 = Mine looks exactly like that
  留白留得好 = The empty space does it
  会做成杯子吗？ = Will there be a mug?
  适合挂在玄关 = One for the hallway
  慢慢看才看出门道 = It gets better the longer I look
`);
/**
 * Spoken by the maker of a work, in answer to a comment. With no index tying them to COMMENTS,
 * lines that suit more than one kind of remark serve best: 'I think so, too' follows praise as
 * well as the wish for a cushion. The line about second place among the popular templates is plain
 * text; nothing looks that place up.
 */
export const REPLIES = bilingualLines(`
  谢谢喜欢 = Thank you
  模板在热门里，第二个 = Second one under popular templates
  下周出成品图 = Photos of the finished piece next week
  在画了在画了 = Drawing it right now
  白色和沙色都试过，白色更清爽 = I tried white and sand. White looks fresher.
  有的，点我主页 = Yes, on my page
  我也这么觉得 = I think so, too
`);

/**
 * The last entry is added outside the block, since it is not a pair of Chinese and English. The
 * spread keeps everything in one flat list of strings, so a caller can pick any of the five in the
 * same way. New remarks belong inside the block; written next to the last entry, a Chinese text
 * would come without its English.
 */
export const REBLOGS = [
  ...bilingualLines(`
    太喜欢了，转给需要的人 = Passing this on to whoever needs it
    同款颜色我也要 = I need this color, too
    学习一下构图 = Look at this layout
    存起来慢慢看 = Keeping this for later
  `),
  '',
];

/** Handle, name and what they say about themselves, in two languages or in English alone. */
export const MEMBERS = [
  'aju|阿橘|画橘猫的人，家里没有猫 = Draws ginger cats, has none',
  'shanyue|山月|只画山，偶尔画月亮 = Mountains only, and now and then the moon',
  'mika|Mika|Prints, plants and too much coffee',
  'baicai|一颗白菜|把晚饭画下来 = I draw my dinners',
  'xiaoye|陈小野|周一到周五上班，周末是插画师 = Office on weekdays, illustrator at weekends',
  'mumu|木木不困|像素画，八位机，不睡觉 = Pixels, 8 bits, no sleep',
  'qiudaoyu|秋刀鱼|慢慢画，慢慢卖 = Draw slowly, sell slowly',
  'leotan|Leo Tan|Poster person',
  'bantang|半糖去冰|甜的东西都归我画 = Everything sweet is mine to draw',
  'norakim|Nora Kim|Shapes, mostly circles',
  'chengzi|橙子汽水|配色是第一生产力 = Colors first',
  'zhoumo|周末愉快|徽章收藏 600+ = 600 badges and counting',
  'ruantang|小熊软糖|毛茸茸的都可爱 = If it is fluffy, it is lovely',
  'jonas|Jonas|Drawing maps of places I miss',
  'shisan|十三|国风，剪纸，外婆教的 = Papercuts, taught by my grandmother',
  'laozheng|老郑画画|五十二岁开始学画 = Began to draw at fifty-two',
  'yunduo|云朵工厂|每天生产一朵云 = One cloud a day',
  'abu|阿布|布料设计，什么都想做成布 = I want to turn everything into cloth',
  'chloe|Chloe|Flowers for people who forget to water',
  'douhua|豆花|咸的 = The salty kind',
  'lulu|一只鹿|森林、蘑菇和雨 = Forests, mushrooms and rain',
  'moyu|墨鱼仔|水墨练习中 = Practising with ink',
  'tuzi|兔子警长|抓到好看的就转发 = I pass on what I like',
  'kenji|Kenji|Two colors are enough',
  'nanfang|南方有雨|窗台和植物 = Window sills and plants',
  'xiaoman7|小满七月|贴纸交换，私信我 = Sticker swaps, write to me',
  'feifei|菲菲不飞|飞机上画的都算数 = Drawn on planes, mostly',
  'erhao|二号仓库|旧收音机、磁带、相机 = Old radios, tapes and cameras',
  'amber|Amber|Sunsets on everything',
  'heitang|黑糖|黑白灰也很热闹 = Black, white and grey can be loud',
  'dashu|大树|户外，徒步，画徽章 = Hiker. I draw badges',
  'yoyo|Yoyo|塔罗和星星 = Tarot and stars',
  'fanfan|饭饭|干饭第一名 = First at the table',
  'jiujiu|九九|一百天画一百张，第 64 天 = A hundred drawings in a hundred days, day 64',
  "tutu|涂涂|孩子的涂鸦归档处 = Archive of my child's drawings",
  'parvelo|Parvelo 小报|活动、打样和新模板 = Events, samples and new templates',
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
/**
 * The second half of a name. The words in MOODS end in 的 and run straight into one of these:
 * '没带伞的' and '企鹅' make '没带伞的企鹅', the penguin without an umbrella. No entry here contains 的, so
 * different pairs never give the same name, and 9 moods with 20 beings make 180. The two lengths
 * share no factor: stepping through both lists at once, with i % 9 and i % 20, meets all 180
 * before a repeat, whereas a tenth mood would bring that down to 20.
 */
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

/** Tags as readers of English know them. */
bilingualLines(`
  萌宠 = Pets
  治愈 = Comfort
  手绘 = Hand-drawn
  插画 = Illustration
  怪兽 = Monsters
  原创角色 = Characters
  人像 = Portraits
  色块 = Color blocks
  笑脸 = Smiles
  彩虹 = Rainbows
  几何 = Shapes
  极简 = Minimal
  海报 = Posters
  文字 = Words
  字体 = Type
  复古 = Retro
  花朵 = Blossoms
  孔版 = Riso
  叠色 = Overprint
  户外 = Outdoors
  徽章 = Badges
  装饰画 = Wall art
  叶子 = Leaves
  渐变 = Gradients
  光 = Light
  图案 = Patterns
  布料 = Textiles
  植物 = Plants
  花 = Flowers
  剪纸 = Papercuts
  蘑菇 = Mushrooms
  森林 = Forest
  昆虫 = Insects
  标本 = Specimens
  国风 = Chinese style
  锦鲤 = Koi
  好运 = Good luck
  小鸟 = Birds
  树枝 = Branches
  美食 = Food
  水果 = Fruit
  夏天 = Summer
  风景 = Scenery
  日落 = Sunset
  水墨 = Ink
  山水 = Landscape
  小镇 = Villages
  房子 = Houses
  夜景 = Night views
  城市 = Cities
  海浪 = Waves
  日出 = Sunrise
  沙漠 = Desert
  仙人掌 = Cacti
  窗台 = Window sill
  日常 = Every day
  小物 = Little things
  贴纸 = Stickers
  手账 = Journal
  星空 = Night sky
  宇宙 = Space
  星球 = Planets
  塔罗 = Tarot
  金线 = Gold lines
  像素 = Pixels
  游戏 = Games
  窗花 = Window flowers
  线稿 = Line art
  盆栽 = Pot plants
  碎碎念 = Musings
  返图 = Photos
  穿搭 = Outfits
  公告 = News
`);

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

/**
 * Describes a community by its wording, a color and the tags it gathers. CATEGORIES above looks
 * similar and shares the keys pets, guofeng and shapes, but the two are not interchangeable: a
 * category has a single tag, which is also its name, while a community has a title of its own and
 * may hold several tags. There, shapes means 几何 alone; here it takes in 几何 and 像素.
 */
type CommunityText = {
  /**
   * A plain English word, so it does not change with the reader's language as the title does. No
   * two entries in COMMUNITIES share one. The type cannot check that, so compare a new id with the
   * whole list.
   */
  id: string;
  /**
   * One string that stands for two languages: bilingual takes the Chinese and the English and
   * returns a single value. A title written as a bare string would bring no English of its own.
   */
  title: string;
  /**
   * Paired in the same way as the title. The subtitle of news repeats a line from MEMBERS in both
   * languages; change the two together, or one Chinese wording ends up with two English ones.
   */
  subtitle: string;
  /**
   * A color as '#' and six hex digits. The type is a plain string, so a slip in the digits still
   * compiles. No two communities have the same one.
   */
  accent: string;
  /**
   * Bare Chinese, because the English stands in the block of tags above, where 萌宠 goes with Pets.
   * Every tag used in COMMUNITIES has its line there, and a new one needs a line too. The text
   * must match exactly: 花 and 花朵 are two tags, Flowers and Blossoms. No tag serves two
   * communities, so a post with a single tag fits one at most, while a post with 萌宠 and 贴纸 fits
   * both pets and stickers.
   */
  tags: string[];
};
/**
 * The communities do not cover every tag: 美食 and 夏天 belong to none, so a post with only those has
 * no community to match, though 美食 is a category. bilingual runs while the list is being built,
 * when the module loads, so the wording is paired before any importer can read an entry.
 */
export const COMMUNITIES: CommunityText[] = [
  {
    id: 'pets',
    title: bilingual('毛孩子画室', 'Pet studio'),
    subtitle: bilingual('把它印在所有地方', 'Put them on everything'),
    accent: '#F2A541',
    tags: ['萌宠', '手绘'],
  },
  {
    id: 'outfits',
    title: bilingual('上身返图', 'As worn'),
    subtitle: bilingual('收到了，穿出门了', 'It came, and I went out in it'),
    accent: '#F26B5E',
    tags: ['穿搭', '返图'],
  },
  {
    id: 'guofeng',
    title: bilingual('新国风', 'New heritage'),
    subtitle: bilingual('老手艺，新样子', 'Old crafts, new looks'),
    accent: '#B3272D',
    tags: ['国风', '剪纸', '水墨'],
  },
  {
    id: 'balcony',
    title: bilingual('阳台植物', 'Balcony plants'),
    subtitle: bilingual('养不活的就画下来', 'What will not grow gets drawn'),
    accent: '#5B8E7D',
    tags: ['植物', '花'],
  },
  {
    id: 'shapes',
    title: bilingual('几何与像素', 'Shapes and pixels'),
    subtitle: bilingual('方的圆的都欢迎', 'Round or square, all welcome'),
    accent: '#3D5A80',
    tags: ['几何', '像素'],
  },
  {
    id: 'stickers',
    title: bilingual('贴纸交换', 'Sticker swap'),
    subtitle: bilingual('多印了一张，寄给你', 'One to spare, in the post to you'),
    accent: '#8C5FD0',
    tags: ['贴纸', '手账'],
  },
  {
    id: 'night',
    title: bilingual('深夜闲聊', 'Late-night talk'),
    subtitle: bilingual('睡不着的人都在这', 'For everyone still awake'),
    accent: '#2E6F95',
    tags: ['碎碎念'],
  },
  {
    id: 'news',
    title: bilingual('公告栏', 'Notice board'),
    subtitle: bilingual('活动、打样和新模板', 'Events, samples and new templates'),
    accent: '#08788E',
    tags: ['公告'],
  },
];

/**
 * Brings things together under a theme, by look as well as by tag. styles is typed, so a misspelt
 * style does not compile, while tag and cover are free strings and get no such check. A style may
 * serve several topics: fruit appears in both summer and milk-tea. Only milk-tea and old-radio set
 * a cover, so code that reads it needs a way to go on without one.
 */
type TopicText = {
  /**
   * Unique within TOPICS, in lower-case words joined by hyphens. It need not echo the title:
   * 'save-point' belongs to 'Pixels live again', so the wording can change while the key stays.
   */
  key: string;
  /**
   * Goes through bilingual like a community's title. It names a mood and not the tag: the topic
   * tagged 怪兽, Monsters, is called 'State of mind at work'.
   */
  title: string;
  /**
   * Often hints at the styles, and nothing keeps the two in step: 'Hills, koi and paper flowers'
   * goes with ink-mountains, koi and papercut, so a change to those styles calls for another look
   * at this line.
   */
  subtitle: string;
  /**
   * One tag at most, where a community holds a list. It comes from the same set of Chinese tags,
   * with its English in the block above, so 国风 is shared by the topic courtyard, a category and a
   * community. good-morning has none and is held together by its styles alone. Code that compares
   * tags has to allow for that: a list of tags does not include undefined, so a plain test would
   * find nothing for this topic.
   */
  tag?: string;
  /** What its items look like. */
  styles: StyleName[];
  /** Chooses the cover's pictures, where one of them is to show a certain thing. */
  cover?: string;
};
/** All of these are running. */
export const TOPICS: TopicText[] = [
  {
    key: 'summer',
    title: bilingual('把夏天穿在身上', 'Wear the summer'),
    subtitle: bilingual('海边、西瓜，和不想收的晚霞', 'The sea, melons, and a sunset that stays'),
    tag: '夏天',
    styles: ['sunset', 'waves', 'fruit'],
  },
  {
    key: 'workday',
    title: bilingual('打工人的精神状态', 'State of mind at work'),
    subtitle: bilingual('画出来就好多了', 'It helps to draw it'),
    tag: '怪兽',
    styles: ['mascot', 'monster', 'poster'],
  },
  {
    key: 'milk-tea',
    title: bilingual('一杯奶茶的时间', 'Time for a milk tea'),
    subtitle: bilingual('甜的、热的、带气泡的', 'Sweet, hot or fizzy'),
    tag: '美食',
    cover: 'boba-4',
    styles: ['thing', 'fruit', 'stickers'],
  },
  {
    key: 'courtyard',
    title: bilingual('新中式小院', 'A courtyard, made new'),
    subtitle: bilingual('山水、锦鲤和窗花', 'Hills, koi and paper flowers'),
    tag: '国风',
    styles: ['ink-mountains', 'papercut', 'koi'],
  },
  {
    key: 'indoor-forest',
    title: bilingual('在家种一片森林', 'Grow a forest at home'),
    subtitle: bilingual('不用浇水的那种', 'The kind that needs no water'),
    tag: '植物',
    styles: ['bouquet', 'mushrooms', 'sketch', 'cutouts'],
  },
  {
    key: 'save-point',
    title: bilingual('像素复活计划', 'Pixels live again'),
    subtitle: bilingual('存个档，继续玩', 'Save, and play on'),
    tag: '像素',
    styles: ['pixels', 'groovy'],
  },
  {
    key: 'look-up',
    title: bilingual('抬头看见星星', 'Look up, there are stars'),
    subtitle: bilingual('今晚的牌和明天的轨道', "Tonight's card, tomorrow's orbit"),
    tag: '星空',
    styles: ['planets', 'arcana'],
  },
  {
    key: 'old-radio',
    title: bilingual('复古电台', 'Retro radio'),
    subtitle: bilingual('磁带 A 面，第一首', 'Side A, track one'),
    tag: '复古',
    cover: 'radio-1',
    styles: ['groovy', 'thing', 'badge'],
  },
  {
    key: 'to-the-hills',
    title: bilingual('周末去山里', 'Off to the hills'),
    subtitle: bilingual('背包、帐篷和一张地图', 'A backpack, a tent and a map'),
    tag: '户外',
    styles: ['badge', 'village', 'desert'],
  },
  {
    key: 'gymnastics',
    title: bilingual('几何体操', 'Gymnastics for shapes'),
    subtitle: bilingual('圆形热身，方形放松', 'Circles warm up, squares cool down'),
    tag: '几何',
    styles: ['bauhaus', 'midcentury', 'riso'],
  },
  {
    key: 'good-morning',
    title: bilingual('早安贴纸', 'Good morning stickers'),
    subtitle: bilingual('贴在冰箱上的那种好心情', 'A good mood for the fridge door'),
    styles: ['smiley', 'stickers'],
  },
  {
    key: 'poster-club',
    title: bilingual('海报俱乐部', 'Poster club'),
    subtitle: bilingual('一个字，一种颜色，一面墙', 'One word, one color, one wall'),
    tag: '海报',
    styles: ['poster', 'aura', 'riso'],
  },
  {
    key: 'birdwatching',
    title: bilingual('枝头观察', 'Birdwatching'),
    subtitle: bilingual('今天来了三只', 'Three came today'),
    tag: '小鸟',
    styles: ['birds', 'butterfly'],
  },
];

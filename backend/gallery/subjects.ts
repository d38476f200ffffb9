/** What the community calls its pictures, by the style that they are drawn in. */
import type { StyleName } from '../art/artwork';
import { bilingualLines } from '../core/wording';

/** A category and further tags on the first line of each, and then titles. */
const ABOUT = {
  mascot: `
    萌宠 治愈 手绘
    今天也要好好吃饭 = Eat well today
    上班搭子已就位 = My tiny coworker
    它说它不想努力了 = Done trying for today
    口袋里的小动物 = Small enough for a pocket
    站好，要拍照了 = Stand still for the photo
    饭点准时出现 = Always here at dinner time
    今日值班 = On duty today
    这是我的零食 = These snacks are mine
    假装很凶 = Trying to look fierce
    周末限定表情 = Weekend face
    睡醒了，但没完全醒 = Awake, more or less
    开会的时候画的 = Drawn in a meeting
    它在等快递 = Waiting for the parcel
    抱一下再走 = One hug before you go
    我家那位的工作照 = Work photo of my better half
    不吵不闹，只是看着你 = Just looking at you
    减肥从明天开始 = The diet starts tomorrow
    散步回来 = Back from the walk
    它听懂了“罐头” = It knows the word for tuna
    生日那天画的 = For a birthday
    毛茸茸的一天 = A fluffy kind of day
    一起去交水电费 = Off to pay the bills
    冬天的那一只 = The winter one
    偷偷长胖了一圈 = A little rounder than last year
    谁动了我的饭碗 = Who moved my bowl
    第一次见家长 = Meeting the parents
    下班见 = See you after work
    小小的，很可靠 = Small but reliable
    送给爱担心的人 = For people who worry
    它其实很会唱歌 = A very good singer, actually`,
  monster: `
    插画 怪兽 原创角色
    起床气本人 = Me before coffee
    周一的我们 = Monday crew
    怪兽也要排队 = Monsters queue, too
    它只吃坏心情 = Eats bad moods only
    床底下的室友 = The flatmate under the bed
    今天负责搞破坏 = In charge of chaos today
    三只眼睛也看不懂 = Three eyes and still confused
    牙刷好了，可以睡了 = Teeth brushed, off to bed
    长得凶，怕打雷 = Looks tough, fears thunder`,
  cubist: `
    插画 人像 色块
    侧脸和正脸 = Profile and face
    她有两种天气 = Two kinds of weather
    看见你了 = I see you
    半张脸的秘密 = Half a secret
    镜子另一边 = The other side of the mirror
    等人的时候 = While she waits
    戴耳环的朋友 = A friend with earrings
    说了一半的话 = Half a sentence
    星期三的表情 = Her Wednesday face`,
  smiley: `
    插画 笑脸 彩虹
    今天心情是黄色 = Today feels yellow
    花也在笑 = Even the flowers smile
    彩虹出口 = Rainbow exit
    先笑一个 = Smile first
    太阳请客 = The sun is buying
    没有坏天气 = No bad weather
    冰箱贴候选人 = Candidate for the fridge door
    好心情批发 = Good moods, wholesale
    开心不用理由 = Happy for no reason`,
  bauhaus: `
    几何 极简 海报
    圆和方吵了一架 = Circle and square had a fight
    格子里的秩序 = Order in a grid
    积木城市 = A city of blocks
    四分之一圆 = Quarter circles
    拼图少一块 = One piece missing
    周日下午的几何 = Sunday geometry
    楼梯和窗 = Stairs and windows
    数一数有几个圆 = Count the circles
    地砖研究 = A study of floor tiles`,
  poster: `
    文字 海报 字体
    字要够大 = Big words
    一个字就够了 = One word is enough
    贴在工位上 = For the wall at work
    今日宜 = A good day for it
    先把字写大 = First, write it large
    挂在门口 = By the front door
    给自己打气 = A pep talk on paper
    写给晚睡的人 = For those up late
    老板看不懂 = The boss would not get it
    贴歪了也好看 = Fine when it hangs crooked
    说到做到 = Said and done
    字越少越有力 = Fewer words, more weight
    街角小店的风格 = Like the shop on the corner
    读出声来 = Read it out loud
    过了很久还想贴 = Still on my wall`,
  groovy: `
    几何 复古 花朵
    七零年代的地板 = A floor from the seventies
    花和棋盘格 = Flowers on a chessboard
    晃来晃去 = Swaying along
    唱片封套 = Record sleeve
    舞池中间 = Middle of the dance floor
    外婆的窗帘 = My grandmother's curtains
    波浪有一点晕 = Slightly dizzy waves
    喇叭裤配什么 = Goes with flared trousers
    周六晚上九点 = Saturday, nine in the evening`,
  riso: `
    几何 孔版 叠色
    三个颜色叠一叠 = Three colors, stacked
    印歪了也好看 = Misregistered on purpose
    圆点和红 = Dots and red
    油墨味 = Smells of ink
    第十二次试印 = Test print no. 12
    纸也有脾气 = Paper has a temper
    粉色压着蓝色 = Pink over blue
    机器今天很乖 = The press behaved today
    限量三十张 = Edition of thirty`,
  badge: `
    插画 户外 徽章
    周末登山队 = Weekend hill club
    露营胸章 = Camp badge
    去外面走走 = Go outside
    湖边俱乐部 = Lakeside club
    山顶见 = See you at the top
    带水，别带电脑 = Bring water, not your laptop
    第一次自己搭帐篷 = My first own tent
    没有信号的地方 = Somewhere without signal
    早上五点出发 = Leaving at five`,
  midcentury: `
    几何 装饰画 叶子
    客厅少一张画 = Above the sofa
    叶子和圆 = Leaves and circles
    暖气片上方 = Over the radiator
    慢下来的形状 = Shapes that slow down
    搬家后的第一张 = First picture in the new flat
    三块颜色和一根线 = Three colors and a line
    给白墙一点事做 = Something for a white wall
    下午茶的颜色 = Colors for an afternoon
    石头、叶子、月亮 = Stone, leaf, moon`,
  aura: `
    几何 渐变 光
    傍晚六点的光 = Six p.m. light
    没有形状的心情 = A mood without a shape
    晕开 = Spreading
    日食练习 = Eclipse, first try
    闭上眼睛看到的 = What I see with closed eyes
    发烧那晚 = The night I had a fever
    呼气 = Breathe out
    留一点亮 = Leave a light on
    天快亮了 = Almost morning`,
  repeat: `
    插画 图案 布料
    可以做成裙子 = Could be a skirt
    桌布预定 = Reserved for the table
    重复也很好看 = Again and again
    满印测试 = All-over test
    包装纸的一生 = The life of wrapping paper
    厨房窗帘 = Kitchen curtains
    从左数第七个 = The seventh from the left
    睡衣图案征集 = Pyjamas, please
    铺满才过瘾 = Better edge to edge`,
  bouquet: `
    植物 花 手绘
    给自己买花 = Flowers for me
    花瓶里的五月 = May in a vase
    不会谢的那种 = The kind that lasts
    路边捡的灵感 = Found by the road
    道歉用 = For saying sorry
    周五带一束回家 = One bunch home on Friday
    妈妈叫不出名字的花 = Mum has no name for these
    没有香味，但很久 = No scent, long life
    阳台今天开了 = The balcony opened today
    写生课迟到 = Late for drawing class
    送花不用等节日 = No occasion needed
    一枝就很好 = One is plenty
    从花市走回来 = Back from the flower market
    开在衣服上 = In bloom on a shirt
    压在书里的那朵 = Kept in a book`,
  cutouts: `
    植物 剪纸 色块
    叶子标本 = Leaf collection
    剪刀和彩纸 = Scissors and colored paper
    一格一片叶 = One leaf a square
    海藻还是羽毛 = Seaweed or feather
    秋天的格子 = Autumn, sorted
    剪坏的也留下了 = I kept the mistakes
    十二种绿 = Twelve greens
    给孩子认叶子 = Leaves to learn by
    桌上全是纸屑 = Paper all over the table`,
  mushrooms: `
    植物 蘑菇 森林
    雨后第三天 = Three days after the rain
    不能吃但能穿 = Not to eat, but to wear
    森林小灯 = Little forest lamps
    蘑菇三兄弟 = Three brothers
    树根旁边开了家店 = A small shop by the roots
    蚂蚁的伞 = Umbrella for ants
    外公带我认过 = My grandfather knew them all
    夜里会发光吗 = Do they glow at night
    在苔藓上坐一会 = A seat in the moss`,
  butterfly: `
    植物 昆虫 标本
    停在袖口 = On my sleeve
    左右对称强迫症 = In love with symmetry
    翅膀有眼睛 = Wings with eyes
    夏天的标本 = Pressed summer
    轻轻合上 = Closing softly
    从窗户飞进来的 = It came in by the window
    昆虫课笔记 = Notes from biology
    只活一个夏天 = One summer long
    慢一点扇 = A slow beat`,
  koi: `
    国风 锦鲤 好运
    转发的那种鱼 = Lucky fish
    池塘俯视图 = The pond from above
    红白各一条 = One red, one white
    好运在水里 = Luck is in the water
    考试前一晚画的 = The night before the exam
    公园喂鱼处 = Where we feed the fish
    转了个弯 = Turning around
    给爸爸的茶室 = For dad's tea room
    一圈一圈的水 = Ring after ring
    不咬钩 = They never bite
    新年第一张 = First one of the year
    荷叶下面凉快 = Cool under the leaves
    慢慢游 = Swim slowly
    外婆说能招财 = Good for money, says grandma
    池边坐了一下午 = An afternoon by the pond`,
  birds: `
    插画 小鸟 树枝
    开会 = Morning meeting
    三只刚刚好 = Three is just right
    枝头八卦 = Gossip on a branch
    早起的鸟 = Early bird
    窗外的邻居 = Neighbours outside the window
    合唱排练 = Choir practice
    它们在说你 = They are talking about you
    再坐一只就断了 = One more and it breaks
    今天谁去觅食 = Who goes shopping today`,
  fruit: `
    美食 水果 夏天
    冰箱里的夏天 = Summer in the fridge
    切开才知道 = Cut it and see
    甜度刚好 = Sweet enough
    今日水果 = Fruit of the day
    妈妈切好的 = Cut by my mother
    摊主说包甜 = Sweet, promised the seller
    维生素打卡 = Today's vitamins
    多汁警告 = Careful, juicy
    最后一口留给你 = The last bite is yours`,
  sunset: `
    风景 日落 复古
    最后一班太阳 = Last light
    海边没有信号 = No signal at the sea
    开车去看日落 = Driving into the sunset
    橙色下班 = Off work, in orange
    棕榈树站了一天 = The palm stood there all day
    今天到此为止 = That was today
    晒伤换来的 = Worth the sunburn
    往西一直走 = Keep going west
    相机拍不出来 = No camera gets this`,
  'ink-mountains': `
    国风 水墨 山水
    山在雾里 = Mountains in mist
    留白比较贵 = The empty part costs more
    一叶扁舟 = One small boat
    远山如墨 = Far hills in ink
    爬山不如画山 = Drawn, not climbed
    听说山里下雨了 = Rain in the hills, they say
    船夫今天休息 = The boatman has the day off
    七层山 = Seven layers of hills
    慢慢洇开 = Ink takes its time`,
  village: `
    风景 小镇 房子
    外婆家的方向 = The way to grandma's
    山坡上的红屋顶 = Red roofs on the hill
    慢车终点站 = Where the slow train ends
    云走得很慢 = Slow clouds
    全村只有一家店 = One shop for the whole village
    老家门口那座山 = The hill behind our house
    炊烟起来了 = Smoke from the kitchens
    邮差一周来两次 = The post comes twice a week
    站在山顶喊一声 = Shout from the hilltop`,
  city: `
    风景 夜景 城市
    加班看到的月亮 = Moon after overtime
    哪一扇是你的窗 = Which window is yours
    末班地铁之后 = After the last train
    城市睡前 = A city before bed
    灯还亮着 = Lights still on
    三十二楼的风 = Wind on floor 32
    天桥上看了很久 = Long look from the footbridge
    停电那十分钟 = Ten minutes without power
    便利店不睡觉 = The corner shop never sleeps`,
  waves: `
    国风 海浪 日出
    浪一层一层 = Row after row
    青海波练习 = Wave pattern, again
    海平线上 = On the horizon
    潮水上涨 = The tide comes in
    数浪助眠 = Count waves, not sheep
    太阳刚洗完澡 = The sun, fresh from its bath
    船还没回来 = The boat is still out
    六点的海 = The sea at six
    把海穿在身上 = Wear the sea`,
  desert: `
    风景 沙漠 仙人掌
    干燥但快乐 = Dry and happy
    仙人掌不需要拥抱 = No hugs, thanks
    热浪 = Heat
    公路边 = By the highway
    下一个加油站很远 = Far from the next petrol station
    影子是唯一的凉快 = The only shade is mine
    仙人掌开会 = A meeting of cacti
    风把脚印收走了 = The wind took our footprints
    水喝完了，太阳还在 = Out of water, not out of sun`,
  window: `
    植物 窗台 日常
    窗台上的小世界 = A small world on the sill
    今天有太阳 = Sun today
    不出门的旅行 = Travel without leaving
    房间朝南 = South window
    租来的风景 = A rented view
    给窗户浇水 = Watering the window
    早上第一眼 = First thing in the morning
    隔壁在弹琴 = The neighbours play the piano
    拉开窗帘 = Curtains open`,
  thing: `
    美食 复古 小物
    喜欢的小东西 = Small joys
    旧物新画 = Old thing, new drawing
    桌上有什么 = What is on my desk
    今日份快乐 = Today's portion of joy
    用了十年还没坏 = Ten years and still working
    搬家舍不得扔的 = Moved house with me
    奶奶抽屉里找到的 = From my grandmother's drawer
    二手市场五块钱 = Five yuan at the flea market
    随身带着 = Always with me
    下午三点的刚需 = What three o'clock needs
    送给爱收东西的人 = For collectors
    画完就饿了 = Hungry after drawing this
    小时候家里有一个 = We had one when I was small
    坏了也不卖 = Not for sale, even broken
    口袋清空 = Empty your pockets`,
  stickers: `
    插画 贴纸 手账
    六张一套 = A set of six
    贴满电脑 = For the laptop lid
    手账素材 = For the diary
    撕下来就能用 = Peel and stick
    行李箱专用 = Made for suitcases
    多印了一张 = One to spare
    水杯也要打扮 = Dress your bottle
    送给同桌 = For the next desk
    舍不得贴 = Too nice to use`,
  planets: `
    星空 宇宙 星球
    住在哪颗星球 = Which planet is yours
    土星很忙 = Saturn is busy
    睡前宇宙 = Universe before bed
    轨道练习 = Orbit, first try
    月亮搬家 = The moon moves house
    冥王星也算 = Pluto counts
    离太阳第三近 = Third from the sun
    太空没有周一 = No Mondays in space
    飘着就好 = Just floating`,
  arcana: `
    星空 塔罗 金线
    抽到一张 = I drew this one
    月亮说慢一点 = Slow down, says the moon
    今晚的牌 = Card of the night
    金线和夜 = Gold line, dark night
    问一个小问题 = Ask a small question
    牌面朝上 = Face up
    相信一半就好 = Believe half of it
    星星不加班 = Stars work no overtime
    第二十二张 = The twenty-second card`,
  pixels: `
    像素 游戏 复古
    八位机的下午 = An 8-bit afternoon
    满血复活 = Full health
    药水喝完了 = Out of potions
    存档点 = Save point
    请投币继续 = Insert coin
    最后一关 = The last level
    放大四倍看 = Look at it four times larger
    手柄传给弟弟 = My brother's turn
    隐藏道具 = Hidden item`,
  papercut: `
    国风 剪纸 窗花
    过年提前了 = New Year came early
    外婆的手艺 = As grandma cut them
    红纸和剪刀 = Red paper, sharp scissors
    窗上的花 = Window flower
    一刀没断 = In a single cut
    贴倒了，也对 = Upside down is right, too
    给新房子 = For the new home
    对折，再对折 = Fold, and fold again
    喜事将近 = Good news soon`,
  sketch: `
    植物 线稿 盆栽
    养不死的植物 = Hard to kill
    浇水提醒 = Reminder to water
    线稿先行 = Lines first
    阳台新成员 = New on the balcony
    朋友出差寄养 = Staying here while my friend travels
    又长了一片 = One more leaf
    不画盆就不像 = Nothing without its pot
    办公室最安静的同事 = The quietest colleague
    十分钟速写 = Ten-minute sketch`,
} satisfies Record<StyleName, string>;

/**
 * One style's entry in SUBJECTS, read out of its block in ABOUT. The first word of the block's
 * first line becomes the category and the other words of that line become the tags, so the
 * category is kept out of the tags. Code that wants the full set has to join the two, as settle
 * does for a new work with [category, ...tags]: for mascot that gives 萌宠, 治愈 and 手绘, in this
 * order. These words exist in Chinese only, while a title line carries Chinese before the equals
 * sign and English after it.
 */
type Subject = { category: string; tags: string[]; titles: string[] };
/**
 * Built once, when the module loads; after that it is a plain lookup by style. Object.entries and
 * Object.fromEntries know their keys only as strings, so the cast at the end is needed to index by
 * StyleName. The cast checks nothing itself. What backs it is the satisfies clause on ABOUT, which
 * makes the compiler demand a block for each style name. Without that clause a new style could
 * lack a block, SUBJECTS[style] would be undefined, and settle would throw while taking the
 * category out of it. The arrays are shared by all readers, so copy them before changing them, as
 * settle does by spreading.
 */
export const SUBJECTS = Object.fromEntries(
  Object.entries(ABOUT).map(([style, text]) => {
    // Each block starts with a line break right after the backtick, so the first piece of the
    // split is an empty string, and the gap at the start of the pattern skips it. For mascot the
    // pieces are the empty string, then the line with 萌宠 治愈 手绘, then one piece for each title. A
    // block whose words began directly after the backtick would lose its category and tags here,
    // and its first title would be cut up into tags instead. The closing backtick follows the last
    // title directly, so no blank piece is left at the end to pass for a title.
    const [, first = '', ...titles] = text.split('\n');
    // The line still carries the indentation of the source, and trim has to come before the split:
    // otherwise the leading spaces would yield empty strings, the category would be empty, and the
    // real category would slip in among the tags. The split is at each single space, so the words
    // must stand exactly one space apart; two spaces would put an empty tag between them. A tag
    // cannot contain a space for the same reason. For bauhaus the line 几何 极简 海报 gives the category
    // 几何 and the tags 极简 and 海报.
    const [category = '', ...tags] = first.trim().split(' ');
    // The title lines are joined again because bilingualLines takes one block of text, not a list.
    // They go in as they stand in ABOUT, with their indentation and with both languages around the
    // equals sign, as in "今日值班 = On duty today"; nothing before this point trims or splits them.
    // Their order is that of the block, so inserting a title in the middle moves those after it to
    // other positions, while adding one at the end leaves the earlier lines where they were. The
    // pair returned here turns into one key and value of SUBJECTS.
    return [style, { category, tags, titles: bilingualLines(titles.join('\n')) }];
  }),
) as Record<StyleName, Subject>;

/**
 * Turns two blocks of whitespace-separated icon names into arrays of strings, one for each family,
 * built once when the module loads. The names can wrap freely over lines, because a run of spaces
 * and line breaks counts as one separator; a name therefore can't contain a space. Trimming comes
 * first because each block starts and ends with a line break, which would otherwise add an empty
 * name at both ends: "\n  iconv iconv1\n" gives two names, not four. Order, letter case and
 * trailing hyphens are kept as written, and duplicates are not removed. A blank block would give
 * one empty name rather than an empty array.
 */
const words = (text: string) => text.trim().split(/\s+/)

/** The icon class names that the server's menus use. */
export const ownIcons = words(`
  iconbytedance icondouyin icondianzan11 iconpinglun iconshoucang7 iconhuiyuanjiabiaoqian
  iconhuangguan1 iconzuji1 icondianzan icondianzan1 icontupian2 iconshipin iconv iconv1
  iconhuiyuanvip icongouwuche5 iconfenlei5 iconwode3 iconxiaoxi9 iconshouye4 iconfenlei4
  icongerenzhongxin icongouwuche4 iconxiaoxi8 iconshouye3 iconshoucang5 iconshoucang6
  iconfenxiang-copy icontupian1 iconqiandao iconpaihang iconpaihang1 iconzhiwen iconjiangpin
  iconguizewendang iconzhongjiangjilu iconhuodongguize icongonggao_yangshi04 icongonggao_yangshi03
  icongonggao_yangshi05 icongonggao_yangshi02 icongonggao_yangshi01 iconjifenshangcheng1
  iconjifenshangcheng icontubiaozhizuomoban iconyoujiantou_huaban iconguanzhu1 iconyiguanzhudianpu
  icongouwudai iconwode2 iconicon04 icondianpu2 iconkuaijie iconkuaijiecaidan iconxiala
  iconxiajiantou2 iconxiala- icondingwei2 icondingwei3 icondidiandingwei iconxiajiantou1
  icondianpu icondingwei1 iconyuyanqiehuan iconweibo iconQQ iconzhifubao iconweixin1
  iconshejiaotubiao-44 iconjianpanshuru iconREXshurutiaoxingma_ iconxiaoxi2 iconfenlei2
  iconzhanghuffffffpx iconmimaffffffpx iconxiaoxi3 iconyanzhengma iconfenlei3 iconxiaoxi4
  iconxiaoxi5 iconxiaoxi6 iconyanzhengma1 iconxiaoxi7 iconshouye2 iconwode1 icongouwuche3
  iconxiaoxi11 iconjiahao iconxiangxiajiantou iconjieshuketang icondingwei iconguanbi iconshanchu
  iconxiangji1 icontupian iconzhuyedefuben icongengduo iconshixin1 iconguanzhu icongouwuche2
  iconkefu2 iconshangsanjiao iconxiasanjiao iconxiajiantou iconshangjiantou iconpingguo
  iconzhibo51 iconzhibo21 iconzhibo31 iconzhibo41 iconzhibo11 iconzhibo iconguanbi1 icondailishang
  icongerenxinxi iconerweima iconquyudaili icontixianjilu iconjinhangzhongdeyongjin iconwode
  icontuanduidingdan iconyongjin1 iconwodetuandui iconwoyaotixian iconzituidingdan iconwodeyongjin
  icontixianzhanghao iconshangjia iconkongxin iconshixin iconshouye- iconfenlei- icongouwuche-
  iconwode- iconxiaoxi- iconfenxiaozhongxin icongouwuche_huaban icontuiguangzhuanqian icongonggao
  iconxiaoxi1 iconzuanshi iconshezhi4 iconfuwu iconicon1 iconqianbao iconzuji iconremen3 iconremen
  iconcainixihuan iconxinpin iconxinpin2 iconremen1 icontuijian3 iconcainixihuan2 iconremen2
  icontuijian21 iconkefu1 iconshoucang4 icongouwuche1 iconshouhoukefu icondingbu iconread
  icongouxuan iconfenlei iconliebiaoqiehuan iconshezhi3 iconicon iconshoucang3 iconzhanghuyue
  icondizhi1 iconfenxiang iconfuwuguanli iconpintuandingdan iconyouhuiquan-copy iconquanbudingdan
  iconmimazhongzhi iconbianzu iconkanjia1 iconlishijilu1 iconyouhuiquan iconfuwu_xuanzhong
  iconpintuan iconshezhi2 iconfuwuquyu icontaobaoketuiguang iconiconfontfenxiangjitianchong
  iconshoucang1 iconmoban iconzhanghuzichan iconkanjia iconyouhuimasongquan iconshouye1
  iconyongjin iconquyuguanli iconSoundFilled iconstar iconzuheduozhongxiaofeifangshizuhexiaofei
  iconchongzhijilu iconjurassic_not-complete iconyiwancheng iconduankai iconico iconempty
  icondanseshixintubiao- iconkefu iconicontianjiatupian iconxiangji iconnodata-search iconnodata
  icon404 iconyiguoqi2 iconyishiyong iconicon-share iconsend-goods iconziliaoguanli
  iconhuodaofukuan iconzhuanzhanghuikuan iconqia11 iconsousuo3 iconjifenqia iconcash_payment
  iconshangpinpingjia iconmima1 iconzhipiao iconbukechakan iconkechakan iconicon-test21
  iconsousuo11 iconzhuanzhang iconsousuo2 icongerenziliao iconshouhoufuwu-zidongpingjia
  iconyanjing11 iconfapiaoguanli iconrili icon--disanfangchengbenyingfufapiaozangubaozhangdan
  iconcopy iconicon-test2-copy iconkafei iconiLinkapp- iconsaomiao iconshezhi iconshouhoutuikuan
  icongouwuche icondizhi iconicon-category iconxingxing icontuandui iconzuo iconyiguoqi1
  iconshoucang2 iconjifenqia- iconshouhuodizhi iconyishouhuo icondianzan-ash icongouwux iconmima
  iconjingxuan iconyaoqing icondianhua iconiconfontshanchu1 iconiconfontweixin iconwodeyouhuiquan
  iconalipay iconshang iconshouye iconqunzu iconshanchu4 iconai47 iconxiaoxi iconjiantour-copy
  iconfenxiang2 iconpingjia icondaifukuan iconyanjing iconpinglun-copy icondianhua-copy
  iconshoucang iconxuanzhong2 icongouwuche_ iconicon-test iconicon-test1 iconbianji
  iconjiazailoading-A iconzuoshang iconqia iconjia2 iconhuifu iconsousuo iconarrow-fine-up iconhot
  iconlishijilu iconzhengxinchaxun-zhifubaoceping- iconnaozhong iconxiatubiao--copy
  iconshoucang_xuanzhongzhuangtai iconjia1 iconhongbao iconbangzhu1 iconarrow-left-bottom
  iconarrow-right-bottom iconarrow-left-top iconicon-- iconef-zhanghao iconzuojiantou-up iconxia
  icon-jianhao iconweixinzhifu iconcomment iconweixin iconfenlei1 iconerjiye-yucunkuan iconguanyu
  iconGroup- iconyou iconwallett iconforward iconhuangguan icontuijian iconbangzhu iconshare
  iconqunzu1 iconyiguoqi iconshezhi1 iconfork
`)

/** The second family of names, all of which begin with "cuIcon-". */
export const styleKitIcons = words(`
  cuIcon-appreciate cuIcon-check cuIcon-close cuIcon-edit cuIcon-emoji cuIcon-favorfill
  cuIcon-favor cuIcon-loading cuIcon-locationfill cuIcon-location cuIcon-phone
  cuIcon-roundcheckfill cuIcon-roundcheck cuIcon-roundclosefill cuIcon-roundclose
  cuIcon-roundrightfill cuIcon-roundright cuIcon-search cuIcon-taxi cuIcon-timefill cuIcon-time
  cuIcon-unfold cuIcon-warnfill cuIcon-warn cuIcon-camerafill cuIcon-camera cuIcon-commentfill
  cuIcon-comment cuIcon-likefill cuIcon-like cuIcon-notificationfill cuIcon-notification
  cuIcon-order cuIcon-samefill cuIcon-same cuIcon-deliver cuIcon-evaluate cuIcon-pay cuIcon-send
  cuIcon-shop cuIcon-ticket cuIcon-back cuIcon-cascades cuIcon-discover cuIcon-list cuIcon-more
  cuIcon-scan cuIcon-settings cuIcon-questionfill cuIcon-question cuIcon-shopfill cuIcon-form
  cuIcon-pic cuIcon-filter cuIcon-footprint cuIcon-top cuIcon-pulldown cuIcon-pullup cuIcon-right
  cuIcon-refresh cuIcon-moreandroid cuIcon-deletefill cuIcon-refund cuIcon-cart cuIcon-qrcode
  cuIcon-remind cuIcon-delete cuIcon-profile cuIcon-home cuIcon-cartfill cuIcon-discoverfill
  cuIcon-homefill cuIcon-message cuIcon-addressbook cuIcon-link cuIcon-lock cuIcon-unlock
  cuIcon-vip cuIcon-weibo cuIcon-activity cuIcon-friendaddfill cuIcon-friendadd
  cuIcon-friendfamous cuIcon-friend cuIcon-goods cuIcon-selection cuIcon-explore cuIcon-present
  cuIcon-squarecheckfill cuIcon-square cuIcon-squarecheck cuIcon-round cuIcon-roundaddfill
  cuIcon-roundadd cuIcon-add cuIcon-notificationforbidfill cuIcon-explorefill cuIcon-fold
  cuIcon-game cuIcon-redpacket cuIcon-selectionfill cuIcon-similar cuIcon-appreciatefill
  cuIcon-infofill cuIcon-info cuIcon-forwardfill cuIcon-forward cuIcon-rechargefill
  cuIcon-recharge cuIcon-vipcard cuIcon-voice cuIcon-voicefill cuIcon-friendfavor cuIcon-wifi
  cuIcon-share cuIcon-wefill cuIcon-we cuIcon-lightauto cuIcon-lightforbid cuIcon-lightfill
  cuIcon-camerarotate cuIcon-light cuIcon-barcode cuIcon-flashlightclose cuIcon-flashlightopen
  cuIcon-searchlist cuIcon-service cuIcon-sort cuIcon-down cuIcon-mobile cuIcon-mobilefill
  cuIcon-copy cuIcon-countdownfill cuIcon-countdown cuIcon-noticefill cuIcon-notice
  cuIcon-upstagefill cuIcon-upstage cuIcon-babyfill cuIcon-baby cuIcon-brandfill cuIcon-brand
  cuIcon-choicenessfill cuIcon-choiceness cuIcon-clothesfill cuIcon-clothes cuIcon-creativefill
  cuIcon-creative cuIcon-female cuIcon-keyboard cuIcon-male cuIcon-newfill cuIcon-new
  cuIcon-pullleft cuIcon-pullright cuIcon-rankfill cuIcon-rank cuIcon-bad cuIcon-cameraadd
  cuIcon-focus cuIcon-friendfill cuIcon-cameraaddfill cuIcon-apps cuIcon-paintfill cuIcon-paint
  cuIcon-picfill cuIcon-refresharrow cuIcon-colorlens cuIcon-markfill cuIcon-mark
  cuIcon-presentfill cuIcon-repeal cuIcon-album cuIcon-peoplefill cuIcon-people cuIcon-servicefill
  cuIcon-repair cuIcon-file cuIcon-repairfill cuIcon-taoxiaopu cuIcon-weixin cuIcon-attentionfill
  cuIcon-attention cuIcon-commandfill cuIcon-command cuIcon-communityfill cuIcon-community
  cuIcon-read cuIcon-calendar cuIcon-cut cuIcon-magic cuIcon-backwardfill cuIcon-playfill
  cuIcon-stop cuIcon-tagfill cuIcon-tag cuIcon-group cuIcon-all cuIcon-backdelete cuIcon-hotfill
  cuIcon-hot cuIcon-post cuIcon-radiobox cuIcon-rounddown cuIcon-upload cuIcon-writefill
  cuIcon-write cuIcon-radioboxfill cuIcon-punch cuIcon-shake cuIcon-move cuIcon-safe
  cuIcon-activityfill cuIcon-crownfill cuIcon-crown cuIcon-goodsfill cuIcon-messagefill
  cuIcon-profilefill cuIcon-sound cuIcon-sponsorfill cuIcon-sponsor cuIcon-upblock cuIcon-weblock
  cuIcon-weunblock cuIcon-my cuIcon-myfill cuIcon-emojifill cuIcon-emojiflashfill
  cuIcon-flashbuyfill cuIcon-text cuIcon-goodsfavor cuIcon-musicfill cuIcon-musicforbidfill
  cuIcon-card cuIcon-triangledownfill cuIcon-triangleupfill cuIcon-roundleftfill-copy cuIcon-font
  cuIcon-title cuIcon-recordfill cuIcon-record cuIcon-cardboardfill cuIcon-cardboard
  cuIcon-formfill cuIcon-coin cuIcon-cardboardforbid cuIcon-circlefill cuIcon-circle
  cuIcon-attentionforbid cuIcon-attentionforbidfill cuIcon-attentionfavorfill
  cuIcon-attentionfavor cuIcon-titles cuIcon-icloading cuIcon-full cuIcon-mail cuIcon-peoplelist
  cuIcon-goodsnewfill cuIcon-goodsnew cuIcon-medalfill cuIcon-medal cuIcon-newsfill
  cuIcon-newshotfill cuIcon-newshot cuIcon-news cuIcon-videofill cuIcon-video cuIcon-exit
  cuIcon-skinfill cuIcon-skin cuIcon-moneybagfill cuIcon-usefullfill cuIcon-usefull
  cuIcon-moneybag cuIcon-redpacket_fill cuIcon-subscription cuIcon-loading1 cuIcon-github
  cuIcon-global cuIcon-settingsfill cuIcon-back_android cuIcon-expressman cuIcon-evaluate_fill
  cuIcon-group_fill cuIcon-play_forward_fill cuIcon-deliver_fill cuIcon-notice_forbid_fill
  cuIcon-fork cuIcon-pick cuIcon-wenzi cuIcon-ellipse cuIcon-qr_code cuIcon-dianhua cuIcon-cuIcon
  cuIcon-loading2 cuIcon-btn
`)

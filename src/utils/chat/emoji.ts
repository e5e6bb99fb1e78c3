/** Each emoji's character and name. `scripts/draw-icons.ts` generates the pictures from this table. */
export const emojiTable = `
  🙂微笑 😊愉快 😄大笑 😁呲牙 😂笑哭 🤣打滚 😉眨眼 😍喜欢 😘飞吻 😚亲亲 😋嘴馋 😜调皮 😛吐舌 🤪搞怪 😎得意
  🤩惊喜 🥳庆祝 🤗抱抱 🤔思考 🤫嘘 🤭偷笑 😐发呆 😑无语 😶闭嘴 🙄白眼 😏坏笑 😌安心 😴睡觉 🥱哈欠 😪困
  😔失落 😞难过 😢流泪 😭大哭 😥委屈 😰冷汗 😓汗 😅尴尬 😱惊恐 😨害怕 😳脸红 😮惊讶 😵晕 😖抓狂 😣纠结
  😤哼 😠生气 😡发怒 🤢恶心 🤧感冒 😷口罩 🤒生病 🤕受伤 🥺可怜 😇天使 🤓学霸 😈恶魔 👻幽灵 🤡小丑 👍赞
  👎踩 👌好的 ✌️胜利 👏鼓掌 🙏拜托 🤝握手 💪加油 👋再见 ✊拳头 🤞好运 ❤️爱心 💔心碎 💕心动 💋红唇 💍戒指
  👰新娘 🤵新郎 💐花束 🌹玫瑰 🥀凋谢 🌸樱花 🎂蛋糕 🎁礼物 🎉撒花 🎈气球 🧧红包 💰发财 🍻干杯 🍷红酒 ☕咖啡
  🍚吃饭 🍉西瓜 🍭糖果 🌞太阳 🌙月亮 ⭐星星 🌈彩虹 🔥火热 ⚡闪电 💣炸弹 🐷小猪 🐶小狗 🎵音乐 📷拍照 🚗出发`
  .trim()
  .split(/\s+/)

/** Each emoji's picture and its text code. Messages are sent with the text code. */
export const emojiList = emojiTable.map((entry, i) => ({
  url: `/static/emoji/${i}.png`,
  alt: `[${entry.replace(/\P{Script=Han}/gu, '')}]`,
}))

/** What the house calls its bots, and players who have no name of their own. */
export const NICKNAMES =
  "橘子洲头 岳麓山人 湘江夜渡 洞庭渔歌 浏阳烟花 辣椒炒肉 臭豆腐 糖油粑粑 张家界的猴 凤凰古城 衡山云海 爱晚亭 米粉加码 剁椒鱼头 沅江晚风 南岳香客 益阳竹海 常德牛肉粉 郴州雾漫 株洲快车".split(
    " ",
  );

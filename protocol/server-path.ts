/** Where a server answers, below its own address. */
export const ServerPath = {
  /** the game itself, over a WebSocket */
  game: "/ws",
  /** the remote configuration, a JSON document */
  config: "/ostrel-review/gameConfig/review_mini_wechat.json",
  /** takes voice messages */
  voice: "/verify/up.php",
  /** takes payment orders */
  order: "/api/wechat/pay/order",
} as const;

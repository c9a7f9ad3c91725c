/** Where a server answers, below its own address. */
export const ServerPath = {
  /** the game itself, over a WebSocket */
  game: "/ws",
  /** the remote configuration, a JSON document */
  config: "/ostrel-review/gameConfig/review_mini_wechat.json",
  /** takes voice messages */
  voice: "/verify/up.php",
  /** hears from a store what was paid */
  paid: "/notify/store",
  /** stands in for a host that signs players in, and for its store */
  trialSignIn: "/trial/sign-in",
  trialGroup: "/trial/group",
  trialHead: "/trial/heads/",
  trialStore: "/trial/store",
} as const;

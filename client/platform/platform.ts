import type { UpdatableApp } from "#client/update/app";
import type { VoiceSwitches } from "#protocol/bodies/rooms";
import type { AdvertState } from "#protocol/const";
import { browser } from "./browser";

export { browser };

/** What a player hands on to friends: a few words and a link to the game. */
export interface ShareMessage {
  /** the words */
  des: string;
  /** Stands for `des` where there is none. */
  content?: string;
  /** What the link carries, such as "roomid=123456"; whoever follows it gets it as the launch query. */
  query?: string;
  /** address of a picture, for platforms that fetch it themselves, such as one of their own (`photograph`) */
  img?: string;
  /** To a group whose members the host tells apart; see `groupOf`. */
  to?: "group";
  /** A table that still waits for players. The host keeps the message up to date by the activity's name. */
  room?: { activity: string; seated: number; seats: number };
  /** A picture that goes along, such as one that `capture` has taken of the screen. */
  picture?: Blob | null;
}

/** What a link carried, such as `roomid`. */
export type LinkQuery = Readonly<Record<string, string>>;

/** Players who hear one another all the time. The host carries their voices. */
export interface VoiceRoom {
  /** The host's word for who the player is, by which the server gets their keys. Empty when the host gives none. */
  code(): Promise<string>;
  /** Enters with the keys that the server has for this player. False when the host can't. */
  join(key: Readonly<Record<string, string>>, switches: VoiceSwitches): Promise<boolean>;
  change(switches: VoiceSwitches): void;
  leave(): void;
  /** Hears that the host has taken the player out, for a call or another program. */
  onInterrupted(heard: () => void): void;
  /** Hears who speaks at this moment, by the names that the host has for players. */
  onSpeakers(heard: (openids: readonly string[]) => void): void;
}

/** Whose accounts a host can sign players in with, where it isn't only its own. */
export type AccountKind = "apple" | "qq" | "wx";

/** What the server trades in for a login. */
export interface Pass {
  token: string;
  /** Whose word the token is, for the server that reads it. Empty where the client's own channel says so. */
  channel: string;
}

/** How the player has come, where the host tells it. */
export interface Arrival {
  /** the host's number for the entry */
  scene: number;
  query: LinkQuery;
  /** Stands for the group in which a link was followed; empty for any other way. */
  ticket: string;
}

/** Where in the game an advert is watched. */
export const AdvertSlot = { SIGN_IN: 0, POP_UP: 1, RELIEF: 2, RESULT: 3 } as const;
export type AdvertSlot = (typeof AdvertSlot)[keyof typeof AdvertSlot];

/** What the host's store is to take money for. */
export interface Bill {
  /** The server's own text for the order, which the store hands back to it. */
  order: string;
  /** the shop's number of what is bought, and how the player reads it */
  product: number;
  title: string;
  /** in yuan */
  price: number;
  /** The server's signature below the order and its price, for stores that want one. */
  sign: string;
}

/** What became of a bill, as far as the device knows. Nothing is handed out on its word: the store tells the server. */
export type Payment = "paid" | "refused" | "unknown";

/** Sends what was recorded to an address, with the fields of a form. Completes with the answer. */
export type Upload = (address: string, fields: Readonly<Record<string, string>>) => Promise<string>;

export interface Recorder {
  /** Whether the player has allowed it before. */
  isAllowed(): Promise<boolean>;
  /** Asks them; false when they don't want to be heard. */
  allow(): Promise<boolean>;
  /** Begins to record, for so many seconds at most. False when the device can't. */
  start(seconds: number): Promise<boolean>;
  /** Ends it; null when there is nothing to send. */
  stop(): Promise<Upload | null>;
}

/**
 * Where the client runs. Everything that differs between a browser, a mini-game and the native apps is asked here,
 * and nowhere else.
 */
export interface Platform {
  /** How the servers know it, such as "web_mobile". */
  readonly name: string;
  /** Whether the device is Apple's, also in a browser. */
  readonly isIOS: boolean;
  /** The server that the page comes from, such as "https://play.example"; empty in an app. */
  readonly origin: string;

  /** How players who look for the game find it: at the page's address, or as a mini-game of that title. */
  readonly foundBy?: "address" | "title";

  /** Its store takes no mahjong: what leads to such games is left out. */
  readonly withoutMahjong?: boolean;

  /** Whether an invitation to a table goes on telling how many are there. */
  readonly followsRooms?: boolean;
  /** Whether friends can be sent a picture. Elsewhere a share is words and a link. */
  readonly sharesPictures: boolean;

  /** What the link carried that started the client. Told once, so that nobody joins the same room again. */
  getLaunchInfo(): LinkQuery | null;
  /** True when the text can be pasted now. */
  setClipboardText(text: string): Promise<boolean>;
  /** Opens a page beside the game. */
  openUrl(address: string): void;
  /** Lets the player choose friends. Where that can't be done, the message is on the clipboard: "copied". */
  share(message: ShareMessage): Promise<"asked" | "copied" | "failed">;
  /** From now on the screen stays bright while the game is in front. */
  keepScreenOn(): void;
  restart(): void;

  // --- what not every host has. Where a service is missing, nobody sees its buttons. ---

  /** Whether the program can be had for a new start. Where it lies on the device, it always can. */
  canRestart?(): Promise<boolean>;
  /** The server has an address for friends in the same house: links carry it where the page's own works here only. */
  reachedAt?(address: string): void;
  /** Calls whenever the device has a network again, until what this gives back is called. */
  whenOnline?(call: () => void): () => void;
  /** Signs the player in with the host's account, or one of the `accounts`. Null when they don't want to. */
  signIn?(by?: AccountKind): Promise<Pass | null>;
  /** Players choose among accounts of these kinds. */
  readonly accounts?: readonly AccountKind[];
  /** Whom it signs in without a tap when the program starts: who has no saved account, or who has one. */
  readonly greets?: "newcomers" | "regulars";
  /** The player agrees to the terms, or has done so `before`. Some stores may not begin their work sooner. */
  agreed?(before: boolean): void;
  /** Hears what an app has to say to the player. */
  onWord?(heard: (text: string) => void): void;
  /** The player's name and picture at the host: a text that the server trades in, null when they don't want to. */
  profile?(): Promise<string | null>;
  /** Lets the host's store take money. */
  pay?(bill: Bill): Promise<Payment>;
  /** It takes the money in a conversation with whoever helps, and players may not find the way. */
  readonly paysByMessage?: boolean;
  /**
   * Hears the receipts of stores that give them to the device, also for what was paid before the client was started. The
   * server reads them.
   */
  onReceipt?(heard: (receipt: string) => void): void;
  /** An order has been delivered: the store need not remind anybody of it. */
  settled?(): void;
  /** Shows an advert to its end, if the player stays so long. */
  advert?(slot: AdvertSlot): Promise<AdvertState>;
  readonly recorder?: Recorder;
  readonly voiceRoom?: VoiceRoom;
  /** How the player has come. Told once for each time. */
  arrival?(): Arrival | null;
  /** How far the host's own menu reaches into the screen from its upper right corner, in the page's pixels. */
  menuSize?(): { width: number; height: number };
  /** Hears that they have come back to the running game, by whatever way. */
  onReturn?(heard: () => void): void;
  /** The host's word for the group that a ticket stands for: a text that the server reads. Null for an old one. */
  groupOf?(ticket: string): Promise<string | null>;
  /** Hands the player's gold to where the host compares friends with one another. */
  rank?(player: { uid: number; gold: number }): void;
  /** The host has a menu of its own, from which players tell friends of the game: it asks what to say each time. */
  onShareMenu?(message: () => ShareMessage): void;
  /** A call or an advert has silenced the game: hears that it's over. */
  onSoundBack?(heard: () => void): void;
  /** Lets the player have messages about what is new in the game. False when they don't want any. */
  subscribe?(): Promise<boolean>;
  /** Talks with whoever helps players. */
  help?(): void;
  /** An app has files of its own, which it can replace. */
  readonly update?: UpdatableApp;
  /** Takes a picture of the screen, for messages; gives its address, empty if it can't. Elsewhere the engine's `capture` does it. */
  photograph?(): Promise<string>;
  /** Shakes the device in the player's hands. */
  vibrate?(): void;
  /** How much is left in the device's battery, from 0 to 1; null when it doesn't tell. */
  battery?(): Promise<number | null>;
  /** Where the device is; null when it doesn't tell. */
  place?(): Promise<{ lon: number; lat: number } | null>;
}

let current: Platform = browser;

export const platform = (): Platform => current;

/** Chosen once, before anything starts; tests choose too. */
export function runOn(chosen: Platform): void {
  current = chosen;
}

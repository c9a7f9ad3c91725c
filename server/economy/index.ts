import type { AdvertOffer, OfferedProduct } from "#protocol/bodies/lobby";
import type { UserActionTask } from "#protocol/bodies/login";
import { GameState, NetId, PacketID } from "#protocol/const";
import type { Accounts, Host } from "../accounts/accounts";
import type { Database } from "../data/database";
import type { PropUse } from "../game";
import type { Service } from "../http/service";
import type { News } from "../lobby/news";
import type { Player } from "../player";
import type { Requests } from "../requests";
import { ADVERT_GOLD, advertRequests, advertsLeft, offerAfterGame, offerLeft } from "./adverts";
import { codeRequests } from "./codes";
import { dayOf } from "./days";
import { Invitations } from "./invitations";
import { Mails } from "./mails";
import { describeMonthCards, hasCardGift, monthCardRequests } from "./month-cards";
import { greetNovice, noviceRequests } from "./novices";
import { Payments, type Store } from "./payments";
import { profileRequests } from "./profile";
import { recorderRequests } from "./recorder";
import { POOR, RELIEF, reliefLeft, reliefRequests } from "./relief";
import { shareRequests } from "./share";
import { Shop } from "./shop";
import { giftOn, signInInfo, signInRequests } from "./sign-in";
import { Till } from "./till";
import { useUp } from "./using";
import { GROUP_GOLD, groupsLeft, visitRequests, visitTasks } from "./visits";
import { showGoods, undress, wardrobeRequests } from "./wardrobe";

/** What players buy, claim and own. */
export class Economy {
  readonly requests: Requests;
  readonly takesMoney: boolean;
  readonly #payments: Payments | null;
  readonly #till: Till;
  readonly #shop: Shop;
  readonly #mails: Mails;

  /** With a `store`, things can be paid with money. A `host` tells groups apart. */
  constructor(
    database: Database,
    private readonly accounts: Accounts,
    news: News,
    store: Store | null,
    host: Host | null,
  ) {
    this.#till = new Till(database, accounts);
    this.takesMoney = !!store;
    this.#shop = new Shop(this.#till, this.takesMoney);
    this.#payments = store && new Payments(database, this.#till, this.#shop, news, store);
    this.#mails = new Mails(database, this.#till);
    this.requests = {
      ...this.#shop.requests,
      ...this.#payments?.requests,
      ...monthCardRequests(this.#till),
      ...signInRequests(this.#till),
      ...reliefRequests(this.#till),
      ...advertRequests(this.#till),
      ...visitRequests(this.#till, host),
      ...recorderRequests(this.#till),
      ...this.#mails.requests,
      ...new Invitations(database, this.#till, this.#mails).requests,
      ...noviceRequests(this.#till),
      ...codeRequests(this.#till),
      ...shareRequests(this.#till),
      ...wardrobeRequests(accounts),
      ...profileRequests(accounts, host),
      [NetId.C2S_ENTER_HALL]: (player) => this.#enterHall(player),
      [NetId.C2S_GET_POPUP_STATUS]: (player) =>
        player.sendJson(NetId.S2C_GET_POPUP_STATUS, { icons: this.#openGifts(player) }),
    };
  }

  /** What stores say over HTTP. */
  readonly serve: Service = async (request, path) => this.#payments?.serve(request, path) ?? null;

  /** A store has taken money. */
  readonly notePayment = (notice: string): void => void this.#payments?.note(notice);

  /** Whoever has had the pack for the first payment sees nothing of it any more. */
  packsFor(player: Player): { packetID: PacketID; sortID: number; state: GameState }[] {
    const state = this.#shop.left(player.uid, this.#shop.firstPack) ? GameState.normal : GameState.hide;
    return [{ packetID: PacketID.firstPack, sortID: 3, state }];
  }

  /** After a login. */
  greet(player: Player): void {
    describeMonthCards(player);
    greetNovice(this.accounts.ledger, player);
    undress(this.accounts, player);
    this.#till.showGoods(player);
    this.#mails.greet(player);
  }

  /** Whoever sees the lobby has read the last match's result. It may have left them without gold. */
  #enterHall(player: Player): void {
    player.finished = null;
    undress(this.accounts, player);
    // What they used in a game that was broken off is theirs again.
    showGoods(this.accounts.ledger, player);
    const { enabled } = signInInfo(this.accounts.ledger, player.uid);
    // The sign-in leads to all that is free, adverts included: they need not be offered once more.
    const advert = advertsLeft(this.accounts.ledger, player.uid) > 0 ? ["advertisement_show"] : [];
    const items = enabled ? ["sign_in", ...this.#offersToday(player)] : advert;
    // The client shows one list for each login. Whoever is new here gets theirs after the first game.
    if (!this.#hasJustCome(player)) player.sendJson(NetId.S2C_GET_DAILY_SHOW, { items });
    const help = this.#helpFor(player);
    // The client shows this list in place of the other one, and no help any more to who has got gold by the sign-in.
    const first = enabled ? ["sign_in"] : [];
    if (help) player.sendJson(NetId.S2C_POPUP_FOR_RELIEF, { ...help, items: [...first, ...help.items] });
    this.#payments?.remind(player);
  }

  /** What a watched advert brings after a game for gold. */
  offerAfterGame = (uid: number, gain: number): AdvertOffer | null =>
    offerAfterGame(this.accounts.ledger, uid, gain);
  offerLeft = (uid: number): number => offerLeft(this.accounts.ledger, uid);

  useProp = (player: Player, prop: number): PropUse => useUp(this.#till, player, prop);

  #isNew({ account }: Player): boolean {
    return dayOf(account.created) === dayOf(this.accounts.ledger.now);
  }

  /** The welcome is enough for somebody who has not seen a game yet. */
  #hasJustCome(player: Player): boolean {
    const { novice, win, lose, played } = player.account;
    return novice === 1 && this.#isNew(player) && win + lose + played === 0;
  }

  /** One thing a day, in turns. Whoever has come for the first time has enough to look at. */
  #offersToday(player: Player): readonly string[] {
    const { ledger } = this.accounts;
    const { uid } = player;
    const today = dayOf(ledger.now);
    if (this.#isNew(player)) return [];
    if (hasCardGift(ledger, uid)) return ["moon_card"];
    const offers = ["activity", ...(this.takesMoney ? ["moon_card"] : []), "popup_invite"];
    return [offers[today % offers.length]!];
  }

  /** What a player without gold is offered: relief, and gold for diamonds when there is none left today. */
  #helpFor(player: Player): { items: string[]; products?: readonly OfferedProduct[] } | null {
    if (player.account.gold >= POOR) return null;
    if (reliefLeft(this.accounts.ledger, player.uid) > 0) return { items: ["relief"] };
    const products = this.#shop.goldFor(player);
    return products.length ? { items: ["pay_products"], products } : null;
  }

  /** Offers help to a player who has just lost the gold that their level takes, or nearly all of it. */
  afterGoldGame = (player: Player): void => {
    const pack = this.#shop.relegationPack(player);
    const help = this.#helpFor(player);
    if (!pack && !help) return;
    player.sendJson(NetId.S2C_POPUP_FOR_RELIEF, {
      ...help,
      ...(pack && { items: ["relegation", ...(help?.items ?? [])], gift_id_relegation: pack.product.id }),
    });
  };

  tasksFor = (player: Player): readonly UserActionTask[] => visitTasks(this.#till, player);

  /** What the player can still get today, and the gold in it. Relief has none for who has enough. */
  #openGifts({ uid, account }: Player): { key: string; award_num: number }[] {
    const { ledger } = this.accounts;
    const { id, enabled } = signInInfo(ledger, uid);
    return [
      ...(advertsLeft(ledger, uid) > 0 ? [{ key: "ad_give", award_num: ADVERT_GOLD }] : []),
      ...(groupsLeft(ledger, uid) > 0 ? [{ key: "group", award_num: GROUP_GOLD }] : []),
      ...(enabled ? [{ key: "sign_in", award_num: giftOn(ledger, uid, id).gold ?? 0 }] : []),
      ...(reliefLeft(ledger, uid) > 0
        ? [{ key: "relief", award_num: account.gold < POOR ? RELIEF : 0 }]
        : []),
    ];
  }
}

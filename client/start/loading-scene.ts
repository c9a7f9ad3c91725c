import { BundleInfo } from "#client/config/bundle-info";
import { ClientRecord, ClientRecordKey } from "#client/config/client-record";
import { UserConfig } from "#client/config/user-config";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { hideSpinner, NO_CONNECTION, showSpinner, showToast } from "#client/framework/dialogs/tell";
import { Toast } from "#client/framework/dialogs/toast";
import { GameSound } from "#client/framework/game-sound";
import { ResHelper } from "#client/framework/res-helper";
import { Tools } from "#client/framework/tools";
import { SMessageController } from "#client/messages/s-message-controller";
import { findVersion } from "#client/online/client-version";
import { type AccountInfo, LoginAPI } from "#client/online/login-api";
import { PlayerNews } from "#client/online/player-news";
import { loadReviewConfig } from "#client/online/remote-server-config";
import { type PartClass, SceneListener } from "#client/online/scene-listener";
import { answered } from "#client/platform/patience";
import { type AccountKind, platform } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import { RoomDoor } from "#client/start/room-door";
import { bundles, EditBox, guarded, type Node, type Timer, type Toggle } from "#engine";
import { GameSceneController } from "./game-scene-controller";
import { LaunchLogin } from "./launch-login";
import { openHelp, openPrivacyPolicy, openUserAgreement } from "./licences";
import { preloads } from "./preloads";
import { ServerSwitch } from "./server-switch";
import { updateApp } from "./update-app";
import { waitingTimes } from "./waiting-times";
import { WeChatUserPrivateMent } from "./we-chat-user-private-ment";

/** So many clicks into the corner are no accident. */
const CORNER_CLICKS = 3;
/** Some browsers' databases never answer; the player doesn't wait for them. */
const SEALING_SECONDS = 5;
/** A page that takes longer to come is out of reach. */
const PAGE_SECONDS = 8;

/** The launch screen: prepares the client and lets the player log in. */
export class LoadingScene extends SceneListener {
  static override readonly parts: readonly PartClass[] = [LaunchLogin, PlayerNews, RoomDoor];

  accountEditBox!: EditBox;
  pswEditBox!: EditBox;
  /** The agreement box. */
  toggle!: Toggle;
  /** Stands in the place of the box where a login needs none. */
  terms!: Node;
  /** Stands in the place of the form where the host knows the player: a button for each kind of account. */
  signIn!: Node;

  /** The client has what it needs for the lobby. It stays so for later visits to this screen. */
  static #prepared = false;
  /** The login has ended. The lobby opens when both have happened, in whichever order. */
  #welcomed = false;
  #entering = false;
  /** How often the host was asked who is here. Only its last answer counts. */
  #questions = 0;
  #cornerClicks = 0;
  #typing: Timer | null = null;

  /** The program starts anew. */
  static forget(): void {
    LoadingScene.#prepared = false;
  }

  /** Back to the launch screen, for good: the player logs in anew. */
  static async backToLogin(): Promise<void> {
    console.log("返回登录界面");
    GameSound.playButtonClick();
    GameSound.stopMusic();
    LoginInfo.dispatch.emit(LoginInfo.Event.AGAINGAME_HIDE_NODE);
    const controller = SMessageController.getInstance();
    controller.shutDown();
    controller.reset();
    await GameSceneController.toLaunchScreen();
  }

  override start(): void {
    this.part(LaunchLogin).ended = () => {
      waitingTimes.endOf("登录耗时");
      this.#welcomed = true;
      void this.#enterHall();
    };
    super.start();
    const { musicVoice, effectVoice } = UserConfig.getConfig();
    GameSound.setMusicVolume(musicVoice);
    GameSound.setEffectsVolume(effectVoice);
    waitingTimes.begin();
    ClientRecord.prepareKey();
    this.toggle.isChecked = ClientRecord.getRecord(ClientRecordKey.LOGIN_AGREE_USERMENT) === true;
    this.#fillIn();
    const { string: known } = this.accountEditBox;
    void ClientRecord.unsealed.then(() => {
      // Who has begun to type goes on.
      const isUntouched = this.isValid && this.accountEditBox.string === known && !this.pswEditBox.string;
      if (isUntouched && !EditBox.focused) this.#fillIn();
    });
    if (this.toggle.isChecked) platform().agreed?.(true);
    const hasHost = !!platform().signIn;
    const buttons: readonly string[] = platform().accounts ?? ["btnSignIn"];
    for (const button of this.signIn.children) button.active = buttons.includes(button.name);
    for (const node of this.signIn.parent!.children) node.active = (node === this.signIn) === hasHost;
    this.toggle.node.active = hasHost;
    this.terms.active = !hasHost;
    // On a slow line the way to the server takes as long as typing does.
    this.#typing = EditBox.focusChanged.add((box) => box && SMessageController.getInstance().prepare());
    void this.#prepare();
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#typing?.stop();
  }

  /** The account that was here last. */
  #fillIn(): void {
    const { account, password = "" } = savedAccount() ?? {};
    this.accountEditBox.string = account ?? ClientRecord.getRecord(ClientRecordKey.LOGIN_ACCOUNT) ?? "";
    this.pswEditBox.string = password;
  }

  async #prepare(): Promise<void> {
    // A player whose connection fails must still be told so.
    await ResHelper.loadBundle(BundleInfo.RESOURCES).catch(Tools.printError);
    await findVersion().catch(Tools.printError);
    if (!this.isValid || !(await updateApp()) || !this.isValid) return;
    // Without the common dialogs nothing can be told. Nobody loses anything here by a new start.
    if (bundles.updater.isOutdated) return platform().restart();
    if (!ClientRecord.getRecord(ClientRecordKey.LOGIN_AGREE_USERMENT_NEW))
      void DialogHelper.getDialogAsync(WeChatUserPrivateMent);
    if (!LoadingScene.#prepared) {
      void preloads.begin();
      // Who is remembered isn't taken for a newcomer only because the device is busy.
      const known = answered(ClientRecord.unsealed, undefined, SEALING_SECONDS);
      void Promise.all([loadReviewConfig(), known]).then(() => this.#comeBack());
    }
    LoadingScene.#prepared = true;
    waitingTimes.endOf("登录准备耗时");
    void this.#enterHall();
  }

  async #enterHall(): Promise<void> {
    if (!LoadingScene.#prepared || !this.#welcomed || this.#entering) return;
    this.#entering = true;
    // Who leaves right after the login is still remembered.
    await answered(ClientRecord.sealed, undefined, SEALING_SECONDS);
    this.#entering = this.#welcomed = this.isValid && (await GameSceneController.toHall());
  }

  // --- the login ---

  onClickedLogin(): void {
    const account = this.#typedAccount();
    if (account) this.#talk((login) => login.connect(() => LoginAPI.login(account)));
  }

  onClickedRegister(): void {
    const account = this.#typedAccount();
    if (account) this.#talk((login) => login.register(account));
  }

  /** With an account elsewhere. */
  onClickedSignIn(_: unknown, kind = ""): void {
    if (!this.loginCondition()) return;
    void this.#askHost((kind || undefined) as AccountKind, () => void showToast("账号信息为空,请重新登录"));
  }

  /** Who taps again, perhaps on another account, doesn't wait for the first answer. */
  async #askHost(by: AccountKind | undefined, refused: () => void): Promise<void> {
    const mine = ++this.#questions;
    const pass = await platform().signIn!(by);
    if (!this.isValid || mine !== this.#questions) return;
    if (!pass) return refused();
    const { token: code, channel } = pass;
    this.#talk((login) => login.connect(() => LoginAPI.login({ account: "", password: "", code, channel })));
  }

  /** Whom the host or the device knows needs no tap when the program starts. A browser's page may have several players. */
  #comeBack(): void {
    const { signIn, greets } = platform();
    // Who is still asked for consent must not be taken away from the question.
    const agreed = ClientRecord.getRecord(ClientRecordKey.LOGIN_AGREE_USERMENT_NEW) && this.toggle.isChecked;
    if (!this.isValid || !signIn || this.#questions > 0 || !agreed) return;
    const { account, password } = savedAccount() ?? {};
    const isSaved = !!account && !!password;
    if (greets === (isSaved ? "regulars" : "newcomers")) void this.#askHost(undefined, () => {});
    else if (isSaved) {
      // Who was away for long is known no more, and has no password that they could type.
      const logIn = () => LoginAPI.login({ account, password, code: "" });
      this.#talk((login) => login.connect(logIn, () => this.#comeBack()));
    }
  }

  /** The return key leads through the form. */
  onAccountEntered(): void {
    this.pswEditBox.focus();
  }

  #typedAccount(): AccountInfo | null {
    const [account, password] = [this.accountEditBox.string.trim(), this.pswEditBox.string];
    if (account && password) return { account, password, code: "" };
    void showToast("请输入账号和密码");
    return null;
  }

  #talk(begin: (login: LaunchLogin) => void): void {
    this.#welcomed = false;
    // The answer gets a toast of its own, not the rest of the last one's time.
    DialogHelper.closeDialog(Toast);
    begin(this.part(LaunchLogin));
  }

  /** Who comes with a host's account agrees to the terms by a tick. The form says what a login means. */
  loginCondition(): boolean {
    if (this.toggle.isChecked) return true;
    void showToast("请同意用户协议和隐私协议");
    return false;
  }

  // --- the agreements ---

  onSelCheck(toggle: Toggle): void {
    ClientRecord.saveRecord(ClientRecordKey.LOGIN_AGREE_USERMENT, toggle.isChecked);
    if (toggle.isChecked) platform().agreed?.(false);
  }

  onBtnGoUserMent(): void {
    openUserAgreement();
  }

  onBtnGoPrivateMent(): void {
    openPrivacyPolicy();
  }

  // --- when something is wrong ---

  /** A spot in the corner that only testers know. */
  async checkShowSwitchHotUpdateLayer(): Promise<void> {
    this.#cornerClicks += 1;
    if (this.#cornerClicks >= CORNER_CLICKS && (await ServerSwitch.isAllowed()))
      void DialogHelper.getDialogAsync(ServerSwitch);
  }

  onBtnKf(): void {
    openHelp();
  }

  /** A fresh start without the remembered account. Without a connection it would leave the player with nothing. */
  async onBtnFix(): Promise<void> {
    GameSound.playButtonClick();
    const { canRestart } = platform();
    if (canRestart) {
      void showSpinner(NO_CONNECTION);
      const isThere = await answered(canRestart(), false, PAGE_SECONDS);
      hideSpinner();
      if (!this.isValid) return;
      if (!isThere) return void showToast(NO_CONNECTION);
    }
    GameSound.stopMusic();
    ClientRecord.saveRecord(ClientRecordKey.LOGIN_LOGININFO, "");
    ClientRecord.saveRecord(ClientRecordKey.LOGIN_ACCOUNT, "");
    platform().restart();
  }
}

/** The account that logged in last on this device. */
function savedAccount(): Partial<AccountInfo> | null {
  const saved = ClientRecord.getRecord<string>(ClientRecordKey.LOGIN_LOGININFO);
  return saved ? (guarded("The saved login can't be read", () => JSON.parse(saved)) ?? null) : null;
}

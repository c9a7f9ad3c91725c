import { HostConfig } from "#client/config/host-config";
import { hideSpinner, showMessage, showSpinner } from "#client/framework/dialogs/tell";
import { HttpRequestHelper } from "#client/framework/http-request-helper";
import { Tools } from "#client/framework/tools";
import { platform } from "#client/platform/platform";
import { director, storage } from "#engine";

/** The document that an operator changes without a new client, as far as the client reads it. */
interface RemoteConfig {
  servercnf?: {
    /** the game server */
    default_url?: string;
    /** switches by place; the fifth is the daily deal */
    privacyDefaultSwitch?: readonly unknown[];
    /** what friends in the same house call the server; only its own machine hears it */
    house_url?: string;
    /** `review_version_` and the edition: the version that a store reviews now */
    [reviewVersion: `review_version_${string}`]: string | undefined;
  };
}

const DAILY_DEAL = 4;

/** The document's text; no cache between here and there may keep it. */
const fetchText = (retry: number): Promise<string | null> => {
  const url = `${HostConfig.config.reviewUrl}?time=${director.clock.now()}`;
  return HttpRequestHelper.getInstance().getSync(HostConfig, { url, retry, retryDelayTime: 1000 });
};

/** Asks where the game server is now. The player learns it when that can't be told. */
export async function loadRemoteServerConfig(showLoading = true): Promise<void> {
  if (showLoading) void showSpinner("网络连接失败，请退出重试...");
  const text = await fetchText(10);
  if (showLoading) hideSpinner();
  if (text === null) {
    await showMessage({ title: "提示", text: "网络连接失败，请退出重试...." });
    return;
  }
  try {
    const { servercnf }: RemoteConfig = JSON.parse(text);
    if (servercnf?.default_url) HostConfig.config.socketAddr = servercnf.default_url;
  } catch {
    await showMessage({ title: "提示", text: "获取配置失败，请退出重试或联系客服..." });
  }
}

/** Asks what the lobby hides in this edition, and where an app finds its server. Without an answer everything stays. */
export async function loadReviewConfig(): Promise<void> {
  const text = await fetchText(0);
  if (text === null) return;
  try {
    const { servercnf = {} }: RemoteConfig = JSON.parse(text);
    const { config, s_gameName } = HostConfig;
    config.review_version_game = servercnf[`review_version_${s_gameName}`] || config.review_version_game;
    // A page knows the server that it comes from. An app may be older than the server's address.
    if (!platform().origin && !storage.get("chooseServer"))
      config.socketAddr = servercnf.default_url || config.socketAddr;
    if (servercnf.house_url) platform().reachedAt?.(servercnf.house_url);
    if (servercnf.privacyDefaultSwitch)
      config.showBtn_dailyDeal = String(servercnf.privacyDefaultSwitch[DAILY_DEAL]);
  } catch (error) {
    Tools.printError(error);
  }
}

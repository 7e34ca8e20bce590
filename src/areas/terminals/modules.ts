/**
 * Terminals come in two lists, each a module of the home page: channel terminals, and those of group purchases.
 * Their pages hand the module's id on as `selfPid`. Opened without one, they show the terminals of all channels.
 */

import { settings } from "#core/config";
import type { Maybe } from "#core/nullable";
import type { ListQuery } from "#core/service";
import { asText } from "#core/texts";

export interface TerminalModule {
  title: string;
  /** What the photo of the record shows. */
  photo: string;
  /** Keeps the list to its channels. */
  channels: ListQuery;
  has: (channelId: Maybe<string>) => boolean;
}

const groupPurchases = settings.groupPurchaseChannelId;

const MODULES: Partial<Record<string, TerminalModule>> = {
  "201": {
    title: "渠道终端列表",
    photo: "门头照",
    channels: { "search_NOTIN_canalType.id": groupPurchases },
    has: (channelId) => asText(channelId) !== groupPurchases,
  },
  "216": {
    title: "团购终端列表",
    photo: "营业执照/身份证",
    channels: { "search_IN_canalType.id": groupPurchases },
    has: (channelId) => asText(channelId) === groupPurchases,
  },
};

const ALL: TerminalModule = { title: "终端列表", photo: "终端照片", channels: {}, has: () => true };

export const isTerminalModule = (selfPid = ""): boolean => Object.hasOwn(MODULES, selfPid);
export const terminalModule = (selfPid = ""): TerminalModule =>
  (isTerminalModule(selfPid) && MODULES[selfPid]) || ALL;

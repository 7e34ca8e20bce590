/**
 * A registry that breaks the session's import cycles: the login flow opens the chooser, which calls the flow's last
 * step; a refused password opens the password form, which logs in again. Each module registers its own steps here.
 */
import type { AuthorizationRecord, MarketArea, Organization, PlatformLoginData, Role } from "#core/user";

/** The input of the login flow: the password is already encrypted, and `key` names the public key used. */
export interface LoginAttempt {
  username: string;
  password: string;
  key?: string;
}

export interface PublicKey {
  exponent: string;
  modulus: string;
}

const missing = (): never => {
  throw new Error("This step of the session is not installed");
};

export const steps = {
  /** Starts the login flow; settles when it has ended, successfully or not. */
  execLogin: missing as (attempt: LoginAttempt) => Promise<void>,
  /** The flow's last step: stores the session and optionally opens the home. */
  loginSuccAndGoHomePage: missing as (
    record: AuthorizationRecord,
    login: PlatformLoginData,
    roleCode: string,
    organizationId: string,
    marketAreaId: string,
    goHome: boolean,
  ) => void,
  /** Ends the session and brings back the login. */
  outLogin: missing as () => void,
  /** Opens the choice of role, business unit and market area. */
  showMultipUserInfoChoose: missing as (
    record: AuthorizationRecord,
    login: PlatformLoginData,
    roles: readonly Role[],
    units: readonly Organization[],
    areas: readonly MarketArea[],
    current: string,
    goHome: boolean,
  ) => Promise<boolean>,
  /** Opens the form that a first login has to pass; takes the refused password as it was sent. */
  showFirstLoginPassword: missing as (username: string, encryptedPassword: string) => void,
  /** Opens the forgotten-password page with the name typed so far. */
  forgetPwdFunc: missing as (username?: string) => void,
  /** Opens the reset by text message over the login. */
  openPasswordReset: missing as () => void,
};

/**
 * The steps of the session that call each other in a circle: the login road opens the chooser, which ends in
 * the road's last step; a refused password leads to the password form, which logs in again. Each module puts
 * its own steps in here, so that none has to import the others.
 */
import type { AuthorizationRecord, MarketArea, Organization, PlatformLoginData, Role } from "#core/user";

/** A login as the road takes it: the password is encrypted already, `key` names the public key used. */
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
  /** Starts the login road; settles when the road has ended, wherever it led. */
  execLogin: missing as (attempt: LoginAttempt) => Promise<void>,
  /** The road's last step: stores the session and, when told, opens the home. */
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
  /** Leads who forgot the password to a new one; takes the name typed so far. */
  forgetPwdFunc: missing as (username?: string) => void,
  /** Opens the reset by text message over the login. */
  openPasswordReset: missing as () => void,
};

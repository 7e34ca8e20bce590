/** The customers and persons who take part in an activity. */
import { allRows, listService } from "#blocks/list/source";
import { isOn, type Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { post } from "#core/service";

export const CUSTOMER = "01";
export const PERSON = "02";
export type ParticipantType = typeof CUSTOMER | typeof PERSON;

export type ParticipantPerson = Nullable<{
  personId: string;
  personCode: string;
  personName: string;
  personPhone: string;
  departmentId: string;
  departmentCode: string;
  departmentName: string;
}>;

export type ApplyParticipant = ParticipantPerson &
  Nullable<{
    id: string;
    applyId: string;
    type: string;
    customerId: string;
    customerCode: string;
    customerName: string;
    customerLinkman: string;
    customerMobile: string;
    marketId: string;
    marketName: string;
    /** 1 once the participant has signed in. */
    isSign: Numeric;
  }>;

export const hasSigned = ({ isSign }: ApplyParticipant): boolean => isOn(isSign);

const participantPages = listService<ApplyParticipant>("HTTP_ACT_GETPARTICIPANT", { size: 500 });

/** All of them, however many pages they fill. */
export const listParticipants = (type: ParticipantType, applyId?: string): Promise<ApplyParticipant[]> =>
  allRows(participantPages({ search_EQ_applyId: applyId, search_EQ_type: type }));

/** The persons who can be enrolled. */
export const findPersons = listService<ParticipantPerson, { channelTypeId: ""; inputStr: string }>(
  "HTTP_ACT_FINDPERSON",
);

/** The service gives each its id and type. */
export const addParticipants = (participants: ApplyParticipant[]) =>
  post("HTTP_ACT_ADDPARTICIPANT", participants, { adds: true });

export const deleteParticipant = ({ id }: ApplyParticipant) =>
  post("HTTP_ACT_DELETEPARTICIPANT", { ids: id }, { form: true });

export const signInParticipant = ({ id }: ApplyParticipant) =>
  post("HTTP_ACT_GETAPPLYBATCHSIGN", { ids: id }, { form: true });

/** How many people take part in an activity, and how many of them have signed in. */
import { CUSTOMER, hasSigned, listParticipants, PERSON } from "#areas/activities/participants/participant";

/** Customers and staff together. */
export async function countAttendance(applyId?: string): Promise<{ invited: number; signed: number }> {
  const everyone = (
    await Promise.all([listParticipants(CUSTOMER, applyId), listParticipants(PERSON, applyId)])
  ).flat();
  return { invited: everyone.length, signed: everyone.filter(hasSigned).length };
}

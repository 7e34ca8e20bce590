/** How many people take part in an activity, and how many of them have signed in. */
import { listParticipants } from "#areas/activities/participants/participant";

/** Customers and staff together. */
export async function countAttendance(applyId?: string): Promise<{ invited: number; signed: number }> {
  const everyone = (
    await Promise.all([listParticipants("01", applyId), listParticipants("02", applyId)])
  ).flat();
  return { invited: everyone.length, signed: everyone.filter(({ isSign }) => Number(isSign) === 1).length };
}

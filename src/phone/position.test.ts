import assert from "node:assert/strict";
import { afterEach, mock, test } from "node:test";
import { getDistance, getUserLocation, globalPosition, type LocationResult } from "#phone/position";

const os = { name: "iOS" };

/** Puts a phone in the window whose position the test answers, reading by reading. */
function phoneAnswers(...answers: unknown[]): { readings: number } {
  const count = { readings: 0 };
  const getCurrentPosition = async () => {
    const answer = answers[Math.min(count.readings++, answers.length - 1)] as { code?: number };
    if (answer.code) throw answer;
    return answer;
  };
  Object.assign(globalThis, { phoneShell: { os, geolocation: { getCurrentPosition } } });
  return count;
}

const settled = () => new Promise((resolve) => setImmediate(resolve));
const at = (latitude: number) => ({ latitude, longitude: 117 });

afterEach(() => {
  mock.timers.reset();
  Reflect.deleteProperty(globalThis, "phoneShell");
  Reflect.deleteProperty(globalThis, "wx");
});

test("the tracker knows no place before the first fix, and each one after it", async () => {
  assert.deepEqual(globalPosition.get(), { success: false, position: {}, state: "no" });
  phoneAnswers({ ...at(36), addresses: "泉城广场" });
  const position = await getUserLocation();
  assert.deepEqual(globalPosition.get(), { success: true, position, state: "success" });
});

test("the address is one line, of the parts that the phone knows", async () => {
  const address = { province: "山东省", city: "济南市", district: "历下区" };
  phoneAnswers({ ...at(36), address, addresses: "泉城广场" }, { ...at(36), addresses: "泉城广场" });
  assert.deepEqual(await getUserLocation(), {
    ...at(36),
    address: "山东省济南市历下区泉城广场",
    detailAddress: address,
  });
  assert.deepEqual(await getUserLocation(), { ...at(36), address: "泉城广场" });
});

test("a failure carries a text for the user", async () => {
  phoneAnswers({ code: 1 }, { code: 3 }, { code: 9 });
  await assert.rejects(getUserLocation(), { code: 1, message: "未获得获取位置信息权限！" });
  await assert.rejects(getUserLocation(), { code: 3, message: "获取位置信息超时！" });
  await assert.rejects(getUserLocation(), { code: 9, message: "" });
  os.name = "Android";
  phoneAnswers({ code: 1 });
  await assert.rejects(getUserLocation(), { code: 1, message: "定位失败，请重试" });
  os.name = "iOS";
});

test("the chat app tells where it is, and nothing more", async () => {
  const place = { ...at(36), speed: 0, accuracy: 30 };
  const tell = ({ success }: { success(found: object): void }) => success(place);
  Object.assign(globalThis, { wx: { getLocation: tell } });
  assert.deepEqual(await getUserLocation(), at(36));
  const refuse = ({ fail }: { fail(reason: object): void }) => fail({ errMsg: "getLocation:cancel" });
  Object.assign(globalThis, { wx: { getLocation: refuse } });
  await assert.rejects(getUserLocation(), { code: 2, message: "位置信息不可用！" });
});

test("a browser's fix is given as the maps have it, some 500 m beside", async () => {
  const coords = { latitude: 36.66, longitude: 117.02 };
  const geolocation = { getCurrentPosition: (found: (fix: object) => void) => found({ coords }) };
  Object.defineProperty(globalThis, "navigator", { value: { geolocation }, configurable: true });
  const { latitude, longitude } = await getUserLocation();
  assert.equal(Math.round(getDistance(36.66, 117.02, latitude, longitude) * 10), 5);
});

test("distances on the sphere", () => {
  assert.equal(getDistance(0, 0, 0, 1), 111.3195);
  assert.equal(getDistance(39.90923, 116.397428, 39.91923, 116.397428), 1.1132);
  assert.equal(getDistance(36, 117, 36, 117), 0);
});

test("the tracker takes three fixes a run, shares a run and keeps the last place through a failure", async () => {
  const phone = phoneAnswers(at(1), at(2), at(3));
  const heard: LocationResult[] = [];
  globalPosition.refresh((position) => heard.push(position));
  globalPosition.refresh((position) => heard.push(position));
  await settled();
  assert.equal(phone.readings, 3);
  assert.deepEqual(
    heard.map(({ latitude }) => latitude),
    [3, 3],
  );

  mock.timers.enable({ apis: ["setTimeout"] });
  const failing = phoneAnswers({ code: 2 });
  globalPosition.refresh();
  await settled();
  assert.equal(globalPosition.get().state, "error");
  assert.equal(globalPosition.get().position.latitude, 3);
  for (let second = 0; second < 5; second++) {
    mock.timers.tick(1000);
    await settled();
  }
  assert.equal(failing.readings, 2, "one retry, not one a second");
});

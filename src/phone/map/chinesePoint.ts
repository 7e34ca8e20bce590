/**
 * Browsers give a position in WGS-84, but the map service and the stored places are in GCJ-02, which lies some 500 m
 * beside it. The phone's shell gives GCJ-02 itself.
 */
import type { Point } from "#phone/map/point";

/** The ellipsoid of GCJ-02: half its longer axis in metres, and its eccentricity squared. */
const AXIS = 6_378_245;
const ECCENTRICITY = 0.006693421622965943;

const isInChina = ({ longitude, latitude }: Point): boolean =>
  longitude >= 72.004 && longitude <= 137.8347 && latitude >= 0.8293 && latitude <= 55.8271;

const wave = (height: number, halfTurns: number): number => (height * Math.sin(halfTurns * Math.PI) * 2) / 3;
const degrees = (metres: number, radius: number): number => (metres / radius) * (180 / Math.PI);

/** GCJ-02 is defined by this formula, to within a metre. It doesn't shift places outside China. */
export function chinesePoint(point: Point): Point {
  if (!isInChina(point)) return point;
  const { longitude, latitude } = point;
  const x = longitude - 105;
  const y = latitude - 35;
  const root = Math.sqrt(Math.abs(x));
  const ripple = wave(20, 6 * x) + wave(20, 2 * x);
  const east = 300 + x + 2 * y + 0.1 * x * x + 0.1 * x * y + 0.1 * root;
  const north = -100 + 2 * x + 3 * y + 0.2 * y * y + 0.1 * x * y + 0.2 * root;
  const eastWaves = wave(20, x) + wave(40, x / 3) + wave(150, x / 12) + wave(300, x / 30);
  const northWaves = wave(20, y) + wave(40, y / 3) + wave(160, y / 12) + wave(320, y / 30);

  const angle = (latitude * Math.PI) / 180;
  const flattening = 1 - ECCENTRICITY * Math.sin(angle) ** 2;
  const parallel = (AXIS / Math.sqrt(flattening)) * Math.cos(angle);
  const meridian = (AXIS * (1 - ECCENTRICITY)) / flattening ** 1.5;
  return {
    longitude: longitude + degrees(east + ripple + eastWaves, parallel),
    latitude: latitude + degrees(north + ripple + northWaves, meridian),
  };
}

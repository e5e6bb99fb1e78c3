import { LatLng } from 'leaflet'
import type { Point } from '@/kit/device/location'
import type { ClockArea, PositionReport } from './attendance'

// our choice: the server's areas are in WGS 84, like the phone's position
export const pointOf = ({ latitude, longitude }: Point | ClockArea) =>
  new LatLng(Number(latitude), Number(longitude))

const beyondEdge = ({ distance, areaLocation }: PositionReport) =>
  distance - Number(areaLocation.distance)

export const isInside = (report: PositionReport) => beyondEdge(report) <= 0

/**
 * Measures to the clock-in area with the nearest edge. A position may lie inside a large area
 * although the centre of a small one is closer.
 */
export const measure = (location: Point, areas: readonly ClockArea[]): PositionReport | undefined =>
  areas
    .map((areaLocation) => ({
      location,
      areaLocation,
      distance: Math.ceil(pointOf(location).distanceTo(pointOf(areaLocation))),
    }))
    .sort((a, b) => beyondEdge(a) - beyondEdge(b))[0]

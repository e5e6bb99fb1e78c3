/** GPS coordinates in degrees (WGS 84). */
export interface Point {
  latitude: number
  longitude: number
}

let geocoder: (latitude: number, longitude: number) => Promise<string> = async () => ''

/**
 * Sets the function that looks up a point's address. The app provides it, since the kit has no API
 * client.
 */
export function setGeocoder(next: typeof geocoder) {
  geocoder = next
}

/** Looks up a point's address. Resolves to an empty string if the lookup fails. */
export const addressOf = ({ latitude, longitude }: Point) =>
  geocoder(latitude, longitude).catch(() => '')

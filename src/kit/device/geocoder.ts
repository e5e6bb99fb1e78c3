/** Degrees of WGS 84, as satellites give them. */
export interface Point {
  latitude: number
  longitude: number
}

let geocoder: (latitude: number, longitude: number) => Promise<string> = async () => ''

/** The app tells how a point becomes the text of an address. */
export function setGeocoder(next: typeof geocoder) {
  geocoder = next
}

/** The address of a point; empty when nobody knows it. */
export const addressOf = ({ latitude, longitude }: Point) =>
  geocoder(latitude, longitude).catch(() => '')

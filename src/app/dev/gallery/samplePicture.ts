/** A landscape with a sun, drawn in place, for pieces that show pictures. */
export function samplePicture(index: number, width = 400, height = 300): string {
  // Steps of 47 degrees keep neighbours apart, and the remainder wraps round: index 3 gives 341,
  // index 4 gives 388 and so 28.
  const hue = (200 + 47 * index) % 360;
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 300" width="${width}" height="${height}" preserveAspectRatio="xMidYMid slice">
    <rect width="400" height="300" fill="hsl(${hue} 60% 78%)"/>
    <circle cx="${90 + 40 * (index % 5)}" cy="80" r="34" fill="#fff6d8"/>
    <path d="M0 210 110 110 190 190 280 90 400 220V300H0Z" fill="hsl(${hue} 35% 45%)"/>
    <path d="M0 250Q200 200 400 260V300H0Z" fill="hsl(${hue} 40% 28%)"/>
  </svg>`;
  // Encoding is needed because a bare # in the fill colour would start a fragment and cut the
  // address short.
  return `data:image/svg+xml,${encodeURIComponent(drawing)}`;
}

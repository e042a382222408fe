/** The phone's map is ready as soon as there is a view for it. */
export function prepareMap(): void {}

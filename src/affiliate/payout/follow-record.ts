/** Takes a newer record over into a form, except for the fields that the shopper has changed since the `earlier` one. */
export function followRecord<Form extends object>(form: Form, newer: Form, earlier: Form) {
  for (const key of Object.keys(newer) as (keyof Form)[]) {
    if (JSON.stringify(form[key]) === JSON.stringify(earlier[key])) form[key] = newer[key]
  }
}

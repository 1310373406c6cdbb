// eslint-disable-next-line no-restricted-imports -- for the types of <van-…>
import 'vant'

/**
 * Templates are checked strictly: an unknown component, prop or event is a type error.
 * These HTML attributes and listeners may still be put on any component, which passes them on to its element.
 */
type FallthroughAttribute
  = | 'id' | 'role' | 'tabindex' | 'title' | 'hidden' | 'inert' | `aria-${string}`
    | 'name' | 'placeholder' | 'disabled' | 'readonly' | 'maxlength' | 'rows' | 'autocomplete' | 'inputmode' | 'enterkeyhint'
    | 'onClick' | 'onInput' | 'onChange' | 'onFocus' | 'onBlur' | 'onKeydown' | 'onMousedown'

declare module 'vue' {
  // `unknown` leaves a component's own prop of the same name its type.
  interface ComponentCustomProps extends Partial<Record<FallthroughAttribute, unknown>> {}
}

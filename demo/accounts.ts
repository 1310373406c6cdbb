import { createDemo } from './index'
import { PASSWORD, PAY_PASSWORD } from './seeds/people'

/** What `npm start` prints about signing in. */
export const describeAccounts = () => [
  `  Sign in with the password ${PASSWORD} (payment password ${PAY_PASSWORD}) as`,
  ...createDemo().shoppers.accounts.map(({ shopper, role }) => `    ${shopper.user_phone}  ${role}`),
].join('\n')

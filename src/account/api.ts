import { post } from '@/shell/endpoint'
import type { UserInfo } from '@/shell/store'

/** Requests of signing in name the kind of app that asks. */
export const sur_type = 4
interface Asker { sur_type: typeof sur_type }

export const userLogin = post<UserInfo, Asker & { user_phone: string, user_password: string }>('/api/v2/UserLogin')

import { equityCard } from '@/points/equity-card/api'
import { defineFeature } from '#demo/core/features'

export default defineFeature(({ on, members }) => {
  on(equityCard, (_, { visitor }) => ({ userEquityCardData: { end_time: members.record(visitor)?.until ?? null } }))
})

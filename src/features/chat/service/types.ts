import type { Id } from '@/utils/values'

export interface Question {
  id: Id
  title: string
}

export interface Answered extends Question {
  /** the answer, as HTML */
  content: string
}

/** How a shop's service, or the platform's, is reached. */
export interface ServiceConfig {
  config: {
    /** the number for complaints */
    service_mobile?: string
    service_working_hours?: string
    service_on_line_working_hours?: string
  }
  manager: { title?: string; data?: { name: string; time: string; phone: string }[] }
  questions: Question[]
}

import type { Id } from '@/utils/values'

export interface Question {
  id: Id
  title: string
}

export interface Answered extends Question {
  /** the answer to a frequent question, as HTML */
  content: string
}

/** The contact details of a shop's customer service, or of the platform's. */
export interface ServiceConfig {
  config: {
    /** the phone number for complaints */
    service_mobile?: string
    service_working_hours?: string
    service_on_line_working_hours?: string
  }
  manager: { title?: string; data?: { name: string; time: string; phone: string }[] }
  questions: Question[]
}

import { API_VERSION } from '../constants/service'
import type { OutgoingMessage } from './messages'

type WithoutVersion<Message> = Message extends unknown ? Omit<Message, 'apiVersion'> : never

/** An outgoing message before `versioned` adds its `apiVersion`. */
export type Request<Message extends OutgoingMessage = OutgoingMessage> = WithoutVersion<Message>

export const versioned = ({ type, ...fields }: Request) => ({ type, apiVersion: API_VERSION, ...fields })

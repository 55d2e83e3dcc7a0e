import { StubPage } from '../StubPage'

export function Rooms() {
  return <StubPage title="ROOM_CONTROLS_PAGE.TITLE" />
}

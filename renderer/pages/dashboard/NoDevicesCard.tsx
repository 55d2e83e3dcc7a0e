import { classes } from '../../components/classes'
import { TroubleshootingHint } from '../../components/ConnectionChecklist/TroubleshootingHint'
import { Illustration } from '../../components/Illustration/Illustration'
import styles from './NoDevicesCard.module.css'

/** Tells what to do when no device is found. `mini` leaves out the picture, for the small window. */
export const NoDevicesCard = ({ mini = false }: { mini?: boolean }) => (
  <div className={classes(styles.card, mini && styles.mini)}>
    {!mini && <Illustration scene="satellite" />}
    <TroubleshootingHint
      pieces={['DASHBOARD.DEVICES_GRID.NO_DEVICES', 'DASHBOARD.DEVICES_GRID.NO_DEVICES_LINK', 'DASHBOARD.DEVICES_GRID.NO_DEVICES_END']}
    />
  </div>
)

import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Carousel, type CarouselSlide } from '../../components/Carousel/Carousel'
import type { Scene } from '../../components/Illustration/Illustration'
import { Page } from '../../components/Page/Page'
import { TabButtons, TabContent } from '../../components/Tabs/Tabs'
import { BackToWellbeing } from './BackToWellbeing'
import { cameraScenes, headsetScene } from './practice-scenes'
import { workstation } from './workstation-scene'
import styles from './BestPractices.module.css'

const slide = (texts: string, scene: Scene): CarouselSlide => ({
  key: `${texts}.TOPIC`,
  name: `${texts}.TITLE`,
  text: `${texts}.DESCRIPTION`,
  imgDesc: `${texts}.IMAGE_DESCRIPTION`,
  scene,
})

const SERIES = [
  {
    name: 'HEADSETS.HEADBAND.TOPIC',
    slides: [
      slide('HEADSETS.HEADBAND', headsetScene),
      slide('HEADSETS.BOOM_SHAPE', headsetScene),
      slide('HEADSETS.BOOM_PLACEMENT', headsetScene),
    ],
  },
  {
    name: 'CAMERA.CENTERING.TOPIC',
    slides: [
      slide('CAMERA.CENTERING', cameraScenes.centering),
      slide('CAMERA.MOUNTING', cameraScenes.mounting),
      slide('CAMERA.LIGHTING', cameraScenes.lighting),
      slide('CAMERA.BACKGROUND', cameraScenes.background),
    ],
  },
  {
    name: 'DESK_SETUP.DESK.TOPIC',
    slides: [
      slide('DESK_SETUP.DESK', workstation('desk')),
      slide('DESK_SETUP.KEYBOARD', workstation('keyboard')),
      slide('DESK_SETUP.CHAIR', workstation('chair')),
      slide('DESK_SETUP.FEET', workstation('feet')),
      slide('DESK_SETUP.MONITOR', workstation('monitor')),
    ],
  },
]

export function BestPractices() {
  const { t } = useTranslation()
  const [activeTab, setActiveTab] = useState(0)
  const title = t('WELLBEING.CARDS.BEST_PRACTICES.TITLE')
  return (
    <Page ariaLabel={title}>
      <BackToWellbeing />
      <h1 className={styles.heading}>{title}</h1>
      <TabButtons
        tabnames={SERIES.map(({ name }) => t(name))}
        activeTab={activeTab}
        setActiveTab={setActiveTab}
        centered
        ariaLabel={title}
      />
      <div className={styles.series}>
        <TabContent
          activeTab={activeTab}
          skipAriaLabelledby
          tabcontent={SERIES.map(({ name, slides }) => (
            <Carousel key={name} slides={slides} ariaLabel={t(name)} />
          ))}
        />
      </div>
    </Page>
  )
}

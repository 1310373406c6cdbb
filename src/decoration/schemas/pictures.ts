import { flag, id, list, mapped, number, optional, text } from '@/shell/schema'

// The contents of the blocks of pictures and floating controls.

export const ImageCube = {
  /** `seat`: 1 to 3 in the left column, 4 to 6 in the right. `type` is the layout; only the first cell's counts. */
  ImgCubeComponentList: list({ seat: number, type: number, logo: text }),
  ImgCubeComponentStyle: {},
}

export const ImageMap = {
  component: optional({
    content: {
      img: text,
      /** Lengths come with their units. `type` 1 shows `img`, 2 the HTML `content`, any other nothing. */
      imgdata: list({ left: text, top: text, width: text, height: text, type: number, img: text, content: text }),
    },
  }),
}

export const RubiksCube = {
  id,
  /** 1: `head_bg_content` is a colour; otherwise a picture. */
  head_bg_type: number,
  head_bg_content: text,
  head_left_icon: text,
  head_title: text,
  head_title_color: text,
  head_title_size: number,
  head_subtitle: text,
  head_subtitle_color: text,
  head_subtitle_size: number,
  text_bg_color: text,
  /** Here `is_show` 0 means shown. */
  getMcpMagicFicsList: mapped(list({ is_show: optional(number), title: text, subtitle: text, image: text }), cells => cells.filter(cell => cell.is_show === 0)),
}

export const Graphic = { image: text }

export const ImageTexts = {
  getImgtxtCryList: list({ img_url: text, title_area_color: text, m_title: text, m_title_color: text, v_title: text, v_title_color: text }),
}

export const FloatIcons = {
  /** 1 top left, 2 top right, 3 bottom left, 4 bottom right. */
  position: number,
  position_offset: number,
  bottom_color: text,
  component_color: text,
  icon_list: mapped(list({ img_url: text, is_show: flag }), icons => icons.filter(icon => icon.is_show)),
}

/** `position` 1 is the left edge. */
export const ServiceBall = { CustomerServerComponentStyle: optional({ position: number }), CustomerServerComponentInfo: { icon: text } }
/** `video_icon_position` 0 is the left edge. */
export const ChannelsBall = { video_icon_position: optional(number), video_sn: text }

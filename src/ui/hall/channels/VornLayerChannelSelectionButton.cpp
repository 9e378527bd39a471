/*
 * Shows the current channel's number and status, using the same helpers as the list's rows. The
 * sprites must be in the order of ChannelStatus, whose number is the index.
 */
#include "ui/hall/channels/VornLayerChannelSelectionButton.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace ui {

REGISTER_CLASS(VornLayerChannelSelectionButton,
               "Zarn.Vorn.ChannelSelection.VornLayerChannelSelectionButton");

void VornLayerChannelSelectionButton::UpdateCurrentChannel(const net::ChannelInfo& channel) {
  m_ChannelText->Text = ChannelText("CHANNEL_SELECTION_BUTTON_NUMBER", channel);
  ShowSprite(*m_StatusImage, SpriteAt(m_StatusSpriteList, int32_t(StatusOf(channel))));
}

}  // namespace ui

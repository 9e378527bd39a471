/*
 * Fills one row of the channel list and reports its channel's number when it is selected. StatusOf
 * and ChannelText are free functions, so other channel views get the same status and text.
 */
#include "ui/hall/channels/ChannelItem.h"

#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace ui {

REGISTER_CLASS(ChannelItem, "Zarn.Vorn.ChannelSelection.ChannelItem");

net::ChannelStatus StatusOf(const net::ChannelInfo& channel) {
  return channel.Status(data::GameConfigModel::I().ChannelStatusTrafficList);
}

std::string ChannelText(const char* key, const net::ChannelInfo& channel) {
  return engine::Format(data::LocalizeSystem::Get(key), channel.LobbyNumber);
}

void ChannelItem::SetDetail(const net::ChannelInfo& channel, engine::Callback<int32_t> onClick,
                            bool isCurrent) {
  // Kept for later: Select sends its number, and the list filters and marks rows by it.
  ChannelData = channel;
  m_OnClick = std::move(onClick);
  m_ChannelText->Text = ChannelText("CHANNEL_SELECTION_LOBBY_NUMBER", channel);
  // The status number is the index, so the sprites must be in the order of ChannelStatus.
  ShowSprite(*m_StatusImage, SpriteAt(m_StatusSpriteList, int32_t(StatusOf(channel))));
  UpdateCurrentChannel(isCurrent);
}

void ChannelItem::UpdateCurrentChannel(bool isCurrent) {
  m_CurrentMark->SetActive(isCurrent);
}

}  // namespace ui

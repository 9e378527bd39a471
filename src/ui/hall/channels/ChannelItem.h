#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "net/protocol/lobby/ChannelRecords.h"
#include "ui/widgets/Pictures.h"

namespace engine {
class Label;
}

namespace ui {

// Determined by the ranges in the configuration.
net::ChannelStatus StatusOf(const net::ChannelInfo& channel);
// The text for the key, with the channel's number inserted.
std::string ChannelText(const char* key, const net::ChannelInfo& channel);

// One row of the channel list.
class ChannelItem : public engine::Component {
 public:
  net::ChannelInfo ChannelData;

  void SetDetail(const net::ChannelInfo& channel, engine::Callback<int32_t> onClick,
                 bool isCurrent);
  void UpdateCurrentChannel(bool isCurrent);
  void Select() { m_OnClick(ChannelData.LobbyNumber); }

  FIELDS(m_ChannelText, m_StatusImage, m_StatusSpriteList, m_CurrentMark)
  OPERATIONS(&ChannelItem::Select)

 private:
  engine::Ref<engine::Label> m_ChannelText;
  engine::Ref<engine::Image> m_StatusImage;
  Sprites m_StatusSpriteList;
  engine::Ref<engine::Object> m_CurrentMark;
  engine::Callback<int32_t> m_OnClick;
};

}  // namespace ui

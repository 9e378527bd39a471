#pragma once

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/hall/channels/ChannelItem.h"

namespace ui {

// Shows which channel the player is in and how full it is, and opens the list of all.
class VornLayerChannelSelectionButton : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnClick;

  void UpdateCurrentChannel(const net::ChannelInfo& channel);
  void OpenList() { OnClick(); }

  FIELDS(BASE(ZarnBaseDialog), m_ChannelText, m_StatusImage, m_StatusSpriteList)
  OPERATIONS(&VornLayerChannelSelectionButton::OpenList)

 private:
  engine::Ref<engine::Label> m_ChannelText;
  engine::Ref<engine::Image> m_StatusImage;
  Sprites m_StatusSpriteList;
};

}  // namespace ui

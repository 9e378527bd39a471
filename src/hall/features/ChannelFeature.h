#pragma once

#include "hall/HallFeature.h"
#include "social/channels/ChannelManager.h"

namespace ui {
class VornLayerChannelSelection;
class VornLayerChannelSelectionButton;
}  // namespace ui

namespace hall {

// Connects the channel manager to its button and its list, if the configuration has them. The
// player can be moved to another channel without them, too.
class ChannelFeature : public HallFeature {
 public:
  social::ChannelManager& Manager() { return m_ChannelManager; }

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override { ShowCurrentChannel(); }

 private:
  void BindButton(ui::VornLayerChannelSelectionButton& button);
  void BindList(ui::VornLayerChannelSelection& list);
  void ShowList(const net::ChannelListResponse& response);
  void CloseList();
  void OnJoined(JoinReason reason);
  void ShowCurrentChannel();

  social::ChannelManager m_ChannelManager;
  engine::Ref<ui::VornLayerChannelSelectionButton> m_Button;
  engine::Ref<ui::VornLayerChannelSelection> m_List;
};

}  // namespace hall

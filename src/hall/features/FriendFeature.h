#pragma once

#include "hall/HallFeature.h"
#include "social/friends/FriendManager.h"
#include "ui/social/friends/VornLayerCommunityHallFriendList.h"

namespace hall {

// Connects the friend manager to the friend screen and to the buttons that open it. The display
// stays visible until the list has arrived, so the player is not stuck if the lobby does not
// answer.
class FriendFeature : public HallFeature {
 public:
  social::FriendManager& Manager() { return m_FriendManager; }
  // Exists after Connect.
  ui::VornLayerCommunityHallFriendList& Screen() const { return *m_Screen; }
  void OpenFriends();

  void Start() override { GetHall().Busy.Watch(m_FriendManager.OnBusy); }
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;
  void OnLoaded(bool isReconnect) override;
  void Stop() override { m_FriendManager.Shutdown(); }

 private:
  void Bind(ui::VornLayerCommunityHallFriendList& screen);

  social::FriendManager m_FriendManager{true};
  engine::Ref<ui::VornLayerCommunityHallFriendList> m_Screen;
};

}  // namespace hall

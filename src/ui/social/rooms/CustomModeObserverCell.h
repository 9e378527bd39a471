#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Object.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/Pictures.h"

namespace engine {
class Label;
}  // namespace engine
namespace net {
struct UserData;
}

namespace ui {

// A place for an observer in a custom room.
class CustomModeObserverCell : public engine::Component {
 public:
  engine::Callback<int32_t> OnViewProfile;  // gets the observer's user id

  // Without a user, the place is empty.
  void SetValue(const engine::Shared<net::UserData>& userData, bool isSelf, bool isKickable,
                engine::Callback<> kickCallback);
  // Whoever has not returned from the last match is not ready.
  void SetReady(bool isReady) { ReadyIcon->SetActive(isReady); }
  // For a gender other than 1 or 2, the picture does not change.
  void SetAvatarImage(int32_t avatarId);
  void Kick() { m_Kick(); }
  void ViewProfile() { OnViewProfile(m_UserId); }

  FIELDS(m_PlayerImage, m_RankFrame, m_NameText, m_KickButton, ReadyIcon, m_DefaultNameColor,
         m_SelfNameColor, m_AvatarSprites)
  OPERATIONS(&CustomModeObserverCell::Kick, &CustomModeObserverCell::ViewProfile)

 private:
  engine::Ref<engine::Image> m_PlayerImage;
  engine::Ref<engine::Image> m_RankFrame;
  engine::Ref<engine::Label> m_NameText;
  engine::Ref<engine::Object> m_KickButton;
  engine::Ref<engine::Object> ReadyIcon;
  engine::Color m_DefaultNameColor{1, 1, 1};
  engine::Color m_SelfNameColor{1, 0.92F, 0.016F};
  Sprites m_AvatarSprites;
  engine::Callback<> m_Kick;
  int32_t m_UserId = 0;
};

}  // namespace ui

#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/Pictures.h"

namespace engine {
class Label;
}
namespace net {
struct UserDetail;
}

namespace ui {

// A player of the match who can be reported.
class ReportPlayerUI : public engine::Component {
 public:
  int32_t PlayerID = 0;
  std::string PlayerName;  // text from the player
  engine::Callback<> OnClick;

  void Show(const net::UserDetail& user, bool isPartyMember);
  void SetName(std::string name);
  // Call it when the player was reported. Fades the pictures and disables the button.
  void Disable(engine::Color tint);
  void Choose() { OnClick(); }

  FIELDS(m_PlayerLvl, m_PlayerName, m_AvatarImg, m_FrameImg, m_PartyIndexImg, m_Portraits)
  OPERATIONS(&ReportPlayerUI::Choose)

 private:
  engine::Ref<engine::Label> m_PlayerLvl;
  engine::Ref<engine::Label> m_PlayerName;
  engine::Ref<engine::Image> m_AvatarImg;
  engine::Ref<engine::Image> m_FrameImg;
  engine::Ref<engine::Image> m_PartyIndexImg;
  Sprites m_Portraits;
};

}  // namespace ui

#pragma once

#include "engine/core/Component.h"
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

// A place for a member of a party in a custom room.
class RoomMemberSlot : public engine::Component {
 public:
  void Fill(const net::UserData& user, bool isLeader, bool isSelf);
  void SetEmpty();

  FIELDS(WaitingGroup, MemberGroup, AvartarIcon, Frame, LevelText, NameText, HostIcon, UserSelfIcon,
         MockupAvatarSprite, m_DefaultColor, m_PlayerColor)

 private:
  engine::Ref<engine::Object> WaitingGroup;
  engine::Ref<engine::Object> MemberGroup;  // parent of the elements below
  engine::Ref<engine::Image> AvartarIcon;
  engine::Ref<engine::Image> Frame;
  engine::Ref<engine::Label> LevelText;
  engine::Ref<engine::Label> NameText;
  engine::Ref<engine::Object> HostIcon;
  engine::Ref<engine::Object> UserSelfIcon;
  Sprites MockupAvatarSprite;  // the first one is for gender 1
  engine::Color m_DefaultColor{1, 1, 1};
  engine::Color m_PlayerColor{247 / 255.F, 231 / 255.F, 50 / 255.F};
};

}  // namespace ui

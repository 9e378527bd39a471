#pragma once

#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/Pictures.h"

namespace engine {
class Label;
}  // namespace engine
namespace net {
struct PartyGameData;
}

namespace ui {

class RoomMemberSlot;
struct RoomViewer;

// A numbered place for a party in a custom room.
class CustomModePartyCell : public engine::Component {
 public:
  // The index is the number on the tag. Below 1, the number does not change.
  void SetValue(const net::PartyGameData& data, const RoomViewer& viewer, bool isHostCell,
                int32_t index);
  void SetEmpty(int32_t index);
  void UpdateIndex(int32_t index);
  void SetReady(bool isReady);
  // Shows one slot for each player of a team.
  void SetSeats(int32_t seats);
  void KickParty() { OnKickParty(m_Id); }

  FIELDS(HostTagSprite, TagSprite, KickButton, Tag, PartyNameText, ReadyIcon, HostIcon, m_Members)
  OPERATIONS(&CustomModePartyCell::KickParty)

 private:
  engine::Shared<engine::Sprite> HostTagSprite;
  Sprites TagSprite;  // not ready, ready
  engine::Ref<engine::Object> KickButton;
  engine::Ref<engine::Image> Tag;
  engine::Ref<engine::Label> PartyNameText;
  engine::Ref<engine::Object> ReadyIcon;
  engine::Ref<engine::Object> HostIcon;
  std::vector<engine::Ref<RoomMemberSlot>> m_Members;
  engine::Callback<int32_t> OnKickParty;
  int32_t m_Id = -1;
};

}  // namespace ui

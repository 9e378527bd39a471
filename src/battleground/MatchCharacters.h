#pragma once

#include <cstdint>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Event.h"
#include "engine/core/Tracked.h"
#include "framework/actor/ZarnCharacterType.h"
#include "net/protocol/appearance/EquipmentType.h"

namespace battle {
class VornActorCharacter;
}  // namespace battle

namespace battleground {
class ControlsHud;
class MapHud;
class MatchView;
class NoticesHud;
class PartyHud;
}  // namespace battleground

namespace data {
struct Equipment;
}  // namespace data

namespace net {
struct ChangeClassBroadcast;
struct EquipItemBroadcast;
struct PartyInfoBroadcast;
struct UserLeaveBroadcast;
}  // namespace net

namespace battleground {

// Shows the players' characters on the HUD: adds each new character, and follows the server's
// messages about classes, parties and players who leave.
class MatchCharacters : public engine::Tracked {
 public:
  // Also raised after each change of class.
  engine::Event<battle::VornActorCharacter&> OnLoaded;
  engine::Event<battle::VornActorCharacter&> OnFollowed;
  engine::Event<int32_t, int32_t> OnClassChangedOutOfView;  // user id, weapon id
  // Gets the new size of the backpack, or 0.
  engine::Event<const data::Equipment&, int32_t> OnOwnClassChanged;

  MatchCharacters(MatchView& view, ControlsHud& controls, MapHud& map, NoticesHud& notices,
                  PartyHud& party);

  // Makes camera and HUD follow this character.
  void Follow(battle::VornActorCharacter& actor);
  void OnChangeClassBroadcast(const net::ChangeClassBroadcast& record);
  // The player has put on or taken off an item. If he is out of view, only his record changes.
  void Wear(int32_t userId, net::EquipmentSubType place, int32_t itemId, bool isEquipped);
  // The members in their order.
  void SetParty(const std::vector<int32_t>& userIds);
  void SetParty(const net::PartyInfoBroadcast& record);
  // Before the drop, the character is removed as well.
  void OnUserLeft(const net::UserLeaveBroadcast& record);

 private:
  void OnCharacterLoaded(battle::CharacterRef actor, framework::ZarnCharacterType characterType);
  void OnInventoryEquipItemBroadcast(const net::EquipItemBroadcast& record);

  MatchView& m_View;
  ControlsHud& m_Controls;
  MapHud& m_Map;
  NoticesHud& m_Notices;
  PartyHud& m_Party;
};

}  // namespace battleground

#pragma once

#include "battle/actors/BattleTypes.h"
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"

namespace net {
struct UserData;
}
namespace ui {
class PlayerSlotData;
}

namespace hall {

class Avatars;
struct HallScene;

// The party-lobby view: the crowd is hidden, and the party stands in a row in front of a camera.
// Members who are in another channel get a temporary body.
class PartyStage : public engine::Tracked {
 public:
  engine::Callback<> OnInvite;  // the player has pressed the button of an empty place
  engine::Callback<int32_t> OnKick;

  PartyStage(const HallScene& scene, Avatars& avatars);

  bool IsOpen() const { return m_IsOnPartyLobby; }
  void Open();
  // Moves everybody back to their last position in the lobby.
  void Close();
  // Places the members in the party record. Ignored while the stage is closed.
  void SetupPartyLobby();
  void UnSetPartyLobby();
  void SetLevel(int32_t userId, int32_t level) const;

  // Switches between the camera of the stage and the hall's camera, which shows close-ups.
  void UseStageCamera(bool isUsed) const;
  void ShowWidgets(bool isShown) const;
  void EnableButtons(bool isEnabled) const;
  // Keeps each widget below its standing point on displays of any shape.
  void PlaceWidgets() const;
  // Makes one member after the other cheer.
  engine::Routine PlayEmote() const;

 private:
  void SetPartySlot(std::size_t index, const net::UserData& user);
  void UnSetPartySlot(ui::PlayerSlotData& slot);

  const HallScene& m_Scene;
  Avatars& m_Avatars;
  bool m_IsOnPartyLobby = false;
};

}  // namespace hall

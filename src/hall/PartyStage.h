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

// The party-lobby view: the crowd is hidden, and the party stands in a row before a camera of its
// own. A member who is in another channel gets a body that is made for the stage alone.
class PartyStage : public engine::Tracked {
 public:
  engine::Callback<> OnInvite;  // the button of an empty place
  engine::Callback<int32_t> OnKick;

  PartyStage(const HallScene& scene, Avatars& avatars);

  bool IsOpen() const { return m_IsOnPartyLobby; }
  void Open();
  // Everybody is back where the lobby last put them.
  void Close();
  // Fills the places from the party record; does nothing while the stage is closed.
  void SetupPartyLobby();
  void UnSetPartyLobby();
  void SetLevel(int32_t userId, int32_t level) const;

  // The hall's own camera shows a close-up even while the stage is open.
  void UseStageCamera(bool isUsed) const;
  void ShowWidgets(bool isShown) const;
  void EnableButtons(bool isEnabled) const;
  // Keeps each widget under its standing point, whatever the shape of the display.
  void PlaceWidgets() const;
  // One member after the other cheers.
  engine::Routine PlayEmote() const;

 private:
  void SetPartySlot(std::size_t index, const net::UserData& user);
  void UnSetPartySlot(ui::PlayerSlotData& slot);

  const HallScene& m_Scene;
  Avatars& m_Avatars;
  bool m_IsOnPartyLobby = false;
};

}  // namespace hall

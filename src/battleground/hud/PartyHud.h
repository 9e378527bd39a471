#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"

namespace battle {
class VornActorCharacter;
}  // namespace battle

namespace battleground {
class HudVisibility;
}  // namespace battleground

namespace framework {
class ScreenSet;
}  // namespace framework

namespace ui {
class VornLayerConfirmPopup;
class VornLayerPartyBroadcast;
class VornLayerPartyInfo;
}  // namespace ui

namespace battleground {

// The party panel, and the screen after the player's death, which shows the team mates. All players
// see that screen's banner at the end.
class PartyHud : public engine::Tracked {
 public:
  engine::Event<int32_t> OnClickChangeTargetMember;  // user id of the team mate
  engine::Event<> OnTriggerBackWhenDead;  // the player has chosen not to wait for the team

  explicit PartyHud(HudVisibility& visibility) : m_Visibility(visibility) {}

  void AddScreens(framework::ScreenSet& screens);
  // Call it for the local character and for its team mates, each time one was created.
  void Show(battle::VornActorCharacter& member);
  void OnMemberLeft(int32_t userId);
  // Call it after the player's death. Shows the bars of the living team mates, if there are any,
  // and the exit.
  void ShowAfterDeath();
  // Asks a player who cannot come back. The texts are keys.
  void AskToLeave(const std::string& question, const std::string& yes, const std::string& no,
                  engine::Callback<> onYes);
  // The same for a dead player who does not want to wait for the team.
  void AskToSeeResult();

  ui::VornLayerPartyInfo& PartyInfo() const;
  ui::VornLayerPartyBroadcast& PartyBroadcast() const;

 private:
  void BindBroadcast(ui::VornLayerPartyBroadcast& screen);
  void BindLeaveQuestion(ui::VornLayerConfirmPopup& question);

  HudVisibility& m_Visibility;
  engine::Ref<ui::VornLayerPartyInfo> m_LayerPartyInfo;
  engine::Ref<ui::VornLayerPartyBroadcast> m_LayerPartyBroadcast;
  engine::Ref<ui::VornLayerConfirmPopup> m_LeaveQuestion;
};

}  // namespace battleground

#pragma once

#include <cstdint>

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
class VornLayerPartyBroadcast;
class VornLayerPartyInfo;
}  // namespace ui

namespace battleground {

// The party panel, and the screen that shows a fallen player the team mates and everybody the
// banner at the end.
class PartyHud : public engine::Tracked {
 public:
  engine::Event<int32_t> OnClickChangeTargetMember;  // It gets the team mate's user id.
  engine::Event<> OnTriggerBackWhenDead;

  explicit PartyHud(HudVisibility& visibility) : m_Visibility(visibility) {}

  void AddScreens(framework::ScreenSet& screens);
  // For the own character and its team mates, each time one has been built.
  void Show(battle::VornActorCharacter& member);
  void OnMemberLeft(int32_t userId);
  // After the own death: the bars of the team mates, if any of them lives, and the way out.
  void ShowAfterDeath();

  ui::VornLayerPartyInfo& PartyInfo() const;
  ui::VornLayerPartyBroadcast& PartyBroadcast() const;

 private:
  void BindBroadcast(ui::VornLayerPartyBroadcast& screen);

  HudVisibility& m_Visibility;
  engine::Ref<ui::VornLayerPartyInfo> m_LayerPartyInfo;
  engine::Ref<ui::VornLayerPartyBroadcast> m_LayerPartyBroadcast;
};

}  // namespace battleground

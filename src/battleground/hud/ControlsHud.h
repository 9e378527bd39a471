#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/core/Tracked.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/map/PingRecords.h"

namespace battle {
class VornActorBase;
class VornActorCharacter;
}  // namespace battle

namespace battleground {
class HudVisibility;
}  // namespace battleground

namespace framework {
class ScreenSet;
}  // namespace framework

namespace net {
struct Position;
}  // namespace net

namespace presentation {
class MainCameraFollowTarget;
}  // namespace presentation

namespace ui {
class VornLayerActionButton;
class VornLayerClassPreview;
class VornLayerCombatChargeGauge;
class VornLayerCombatControl;
class VornLayerInteract;
class VornLayerNavigationControl;
class VornLayerRelocateControl;
class VornLayerScreenGuideBanner;
class VornLayerZoomOption;
}  // namespace ui

namespace battleground {

// The controls of the HUD: the stick, the skill buttons, the action bar, the rescue button, the
// class picker with its guide, and the zoom. It knows nothing of the network.
class ControlsHud : public engine::Tracked {
 public:
  engine::Event<> OnBackpackClick;
  // Without a position, the ping is at the local character.
  engine::Event<net::ZarnPingType, engine::Shared<net::Position>> OnPing;
  engine::Event<const std::string&> OnToast;  // how to use a control

  ControlsHud(HudVisibility& visibility, presentation::MainCameraFollowTarget& camera);

  void AddScreens(framework::ScreenSet& screens);
  // The buttons show the skills of this character. Call it again after each change of class.
  void Follow(battle::VornActorCharacter& actor);
  // False while the connection is lost: releases the stick and the skill that is being aimed.
  void SetEnabled(bool isEnabled);
  // Stops the character for an interaction that takes a while, because walking would interrupt it.
  // Another touch of the stick does so; a thumb that stays there walks on afterwards.
  void StandStill();
  // Opens the editor in which the player moves the stick.
  void BeginRelocation();
  void OfferClasses(const std::vector<int32_t>& weaponIds);
  void UpdateBackpackItemCount(int count, int capacity);

  engine::Ref<ui::VornLayerNavigationControl> LayerNavigationController() const {
    return m_LayerNavigationController;
  }
  engine::Ref<ui::VornLayerCombatControl> LayerCombatController() const {
    return m_LayerCombatController;
  }
  engine::Ref<ui::VornLayerActionButton> LayerActionButton() const { return m_LayerActionButton; }
  engine::Ref<ui::VornLayerInteract> LayerInteract() const { return m_LayerInteract; }
  engine::Ref<ui::VornLayerClassPreview> LayerClassPreviewLayer() const {
    return m_LayerClassPreviewLayer;
  }
  engine::Ref<ui::VornLayerScreenGuideBanner> LayerScreenGuideBanner() const {
    return m_LayerScreenGuideBanner;
  }

 private:
  void BindJoystick(ui::VornLayerNavigationControl& stick);
  void BindRelocation(ui::VornLayerRelocateControl& editor);
  void BindSkillButtons(ui::VornLayerCombatControl& buttons);
  void BindChargeGauge(ui::VornLayerCombatChargeGauge& gauge);
  void BindActionBar(ui::VornLayerActionButton& bar);
  void BindInteraction(ui::VornLayerInteract& button);
  void BindZoom(ui::VornLayerZoomOption& zoom);
  void BindGuide(ui::VornLayerScreenGuideBanner& guide);
  void OnSetJoystickPosition(engine::Vector2 position);
  void EndRelocation();
  void SetActiveUI(battle::VornActorBase& actor, bool isIncapacitated);
  void OnHudStateChanged();

  HudVisibility& m_Visibility;
  presentation::MainCameraFollowTarget& m_Camera;
  std::unique_ptr<engine::Tracked> m_Following;  // owns the handlers on the followed character
  engine::RoutineHandle m_Standing;              // until the latest interaction must have begun
  engine::Ref<ui::VornLayerNavigationControl> m_LayerNavigationController;
  engine::Ref<ui::VornLayerRelocateControl> m_LayerRelocateControl;
  engine::Ref<ui::VornLayerCombatControl> m_LayerCombatController;
  engine::Ref<ui::VornLayerActionButton> m_LayerActionButton;
  engine::Ref<ui::VornLayerInteract> m_LayerInteract;
  engine::Ref<ui::VornLayerClassPreview> m_LayerClassPreviewLayer;
  engine::Ref<ui::VornLayerScreenGuideBanner> m_LayerScreenGuideBanner;
};

}  // namespace battleground

#pragma once

#include <memory>

#include "engine/core/Ref.h"

namespace battle {
class VornActorCharacter;
}

namespace framework {
class ScreenSet;
}

namespace ui {
class VornLayerBuffStatusEffect;
class VornLayerCharacterInfo;
class VornLayerGameSetting;
}  // namespace ui

namespace battleground {

class ControlsHud;
class HudVisibility;
class NoticesHud;

// The settings and the character sheet, which the match bar opens, and the strip of buffs. Add its
// screens after those of NoticesHud and ControlsHud.
class MenuHud : public engine::Tracked {
 public:
  MenuHud(HudVisibility& visibility, ControlsHud& controls, NoticesHud& notices)
      : m_Visibility(visibility), m_Controls(controls), m_Notices(notices) {}

  void AddScreens(framework::ScreenSet& screens);
  // Follows the local or watched character. Call it again after each change of class.
  void Follow(battle::VornActorCharacter& actor);

 private:
  void BindSettings(ui::VornLayerGameSetting& settings);
  void BindCharacterInfo(ui::VornLayerCharacterInfo& sheet);

  HudVisibility& m_Visibility;
  ControlsHud& m_Controls;
  NoticesHud& m_Notices;
  std::unique_ptr<engine::Tracked> m_Following;  // owns the handlers on the followed character
  engine::Ref<ui::VornLayerCharacterInfo> m_LayerCharacterInfo;
  engine::Ref<ui::VornLayerBuffStatusEffect> m_LayerBuffStatusEffect;
};

}  // namespace battleground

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

// What the match bar opens, the settings and the character's sheet, and the strip of its buffs. Add
// its screens after those of the other two parts.
class MenuHud : public engine::Tracked {
 public:
  MenuHud(HudVisibility& visibility, ControlsHud& controls, NoticesHud& notices)
      : m_Visibility(visibility), m_Controls(controls), m_Notices(notices) {}

  void AddScreens(framework::ScreenSet& screens);
  // Takes the own or the watched character, again after each change of class.
  void Follow(battle::VornActorCharacter& actor);

 private:
  void BindSettings(ui::VornLayerGameSetting& settings);
  void BindCharacterInfo(ui::VornLayerCharacterInfo& sheet);

  HudVisibility& m_Visibility;
  ControlsHud& m_Controls;
  NoticesHud& m_Notices;
  std::unique_ptr<engine::Tracked> m_Following;  // It owns the handlers on the followed character.
  engine::Ref<ui::VornLayerCharacterInfo> m_LayerCharacterInfo;
  engine::Ref<ui::VornLayerBuffStatusEffect> m_LayerBuffStatusEffect;
};

}  // namespace battleground

#pragma once

#include "engine/core/Event.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "ui/common/settings/ToggleRows.h"
#include "ui/hud/character/CharacterSheet.h"

namespace engine {
class Label;
}  // namespace engine

namespace battle {
class VornActorCharacter;
}

namespace ui {

class ClassInformationUI;
class SkillInformationUI;

// Shows the class, statistics and skills of the own or the watched character, on two pages.
class VornLayerCharacterInfo : public framework::ZarnBaseDialog {
 public:
  engine::Event<> OnOpen;
  engine::Event<> OnClose;

  // Redraws the page if the screen is visible.
  void SetCharacter(engine::Ref<battle::VornActorCharacter> character);
  void CloseLayer() { DialogHide(); }

  void OnCreate() override;
  void DialogShow() override;
  void DialogHide() override;

  FIELDS(BASE(ZarnBaseDialog), m_HeaderText, m_GroupTapInfoGroup, m_ClassPage, m_SkillPage)
  OPERATIONS(&VornLayerCharacterInfo::CloseLayer)

 private:
  enum class InfoGroup { Class, Skill };

  void SetInformationUI(InfoGroup infoGroup);

  engine::Ref<engine::Label> m_HeaderText;
  Choices m_GroupTapInfoGroup;
  engine::Ref<ClassInformationUI> m_ClassPage;
  engine::Ref<SkillInformationUI> m_SkillPage;
  engine::Ref<battle::VornActorCharacter> m_Character;
  CharacterSheet m_Sheet;
  InfoGroup m_CurrentInfoGroup = InfoGroup::Class;
};

}  // namespace ui

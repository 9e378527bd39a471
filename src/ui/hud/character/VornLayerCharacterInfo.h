#pragma once

#include "engine/core/Event.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "ui/common/settings/ToggleRows.h"
#include "ui/hud/character/CharacterSheet.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace battle {
class VornActorCharacter;
}

namespace ui {

class CardInformationUI;
class ClassInformationUI;
class ClassUI;
class PartyInformationUI;
class SkillInformationUI;

// The character sheet of the local or the watched character. It has pages for the class with its
// statistics, the skills, the party and the cards.
class VornLayerCharacterInfo : public framework::ZarnBaseDialog {
 public:
  engine::Event<> OnOpen;
  engine::Event<> OnClose;

  // Updates the page if the screen is visible.
  void SetCharacter(engine::Ref<battle::VornActorCharacter> character);
  void CloseLayer() { DialogHide(); }

  void OnCreate() override;
  void DialogShow() override;
  void DialogHide() override;

  FIELDS(BASE(ZarnBaseDialog), m_HeaderIcon, m_InfoTypeIcon, m_HeaderText, m_ClassUI,
         m_GroupTapInfoGroup, m_ClassPage, m_SkillPage, m_PartyPage, m_CardPage)
  OPERATIONS(&VornLayerCharacterInfo::CloseLayer)

 private:
  enum class InfoGroup { Class, Skill, Party, Card };  // in the order of the tabs

  void SetHeader(InfoGroup infoGroup);
  void SetInformationUI(InfoGroup infoGroup);
  void ShowSkills();

  engine::Ref<engine::Image> m_HeaderIcon;
  std::vector<engine::Shared<engine::Sprite>> m_InfoTypeIcon;  // one for each page
  engine::Ref<engine::Label> m_HeaderText;
  engine::Ref<ClassUI> m_ClassUI;  // hidden on the class page
  Choices m_GroupTapInfoGroup;
  engine::Ref<ClassInformationUI> m_ClassPage;
  engine::Ref<SkillInformationUI> m_SkillPage;
  engine::Ref<PartyInformationUI> m_PartyPage;
  engine::Ref<CardInformationUI> m_CardPage;
  engine::Ref<battle::VornActorCharacter> m_Character;
  CharacterSheet m_Sheet;
  InfoGroup m_CurrentInfoGroup = InfoGroup::Class;
};

}  // namespace ui

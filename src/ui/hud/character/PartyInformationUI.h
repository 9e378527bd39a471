#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace battle {
class VornActorCharacter;
}

namespace engine {
class Label;
}

namespace ui {

class ClassUI;
class SheetList;

// One member of the party: the class, and the bonus that its department gives to the whole party.
class MemberDetailUI : public engine::Component {
 public:
  void SetInfo(const battle::VornActorCharacter& member);

  FIELDS(m_ClassUI, m_NameText, m_BuffDetailText)

 private:
  engine::Ref<ClassUI> m_ClassUI;
  engine::Ref<engine::Label> m_NameText;
  engine::Ref<engine::Label> m_BuffDetailText;
};

// The party page of the character's sheet.
class PartyInformationUI : public engine::Component {
 public:
  void SetUI(const battle::VornActorCharacter& character);

  FIELDS(m_List)

 private:
  engine::Ref<SheetList> m_List;
};

}  // namespace ui

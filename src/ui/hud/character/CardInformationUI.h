#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace battle {
class VornActorCharacter;
}

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace net {
struct BridgeItem;
}

namespace ui {

class SheetList;

// One card with the statistics that it adds.
class CardDetailUI : public engine::Component {
 public:
  void SetInfo(const net::BridgeItem& card);

  FIELDS(m_Icon, m_Frame, m_NameText, m_ItemStatus)

 private:
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Image> m_Frame;
  engine::Ref<engine::Label> m_NameText;
  std::vector<engine::Ref<engine::Label>> m_ItemStatus;
};

// The card page of the character's sheet: the cards that were brought into the match.
class CardInformationUI : public engine::Component {
 public:
  void SetUI(battle::VornActorCharacter& character);

  FIELDS(m_List)

 private:
  engine::Ref<SheetList> m_List;
};

}  // namespace ui

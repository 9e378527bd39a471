#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/progression/book/Drops.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class Label;
}

namespace ui::book {

// An item that is dropped, or a monster that drops it, with the chance.
class DropUI : public engine::Component {
 public:
  void ShowMaterial(const Drop& drop);
  void ShowMonster(const Drop& drop);

  FIELDS(m_Icon, m_Name, m_Chance)

 private:
  void SetTexts(const std::string& name, float chance);

  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Label> m_Name;
  engine::Ref<engine::Label> m_Chance;
  LatestIcon m_Loader;
};

}  // namespace ui::book

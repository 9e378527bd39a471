#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class Label;
}
namespace net {
struct BridgeItem;
}

namespace ui {

// The cell of an item from a pack or a box.
class ILootBoxTemplate : public engine::Component {
 public:
  void SetContent(const net::BridgeItem& item, int32_t amount);

  FIELDS(m_Icon, m_Frame, m_CardFrame, m_Part, m_ItemName, m_Amount)

 private:
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Image> m_Frame;
  engine::Ref<engine::Image> m_CardFrame;
  engine::Ref<engine::Image> m_Part;  // part of the body for a card
  engine::Ref<engine::Label> m_ItemName;
  engine::Ref<engine::Label> m_Amount;
  LatestIcon m_Pictures;
};

}  // namespace ui

#pragma once

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
namespace net {
struct BridgeItem;
}

namespace ui {

// Describes a material and where to find it.
class MaterialDetailUI : public engine::Component {
 public:
  // Hides the description if it already shows this material.
  void SetDisplay(const net::BridgeItem& item);
  void Hide() { GetObject().SetActive(false); }

  FIELDS(m_Name, m_Icon, m_Description, m_SourceDetail)

 private:
  engine::Ref<engine::Label> m_Name;
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Label> m_Description;
  engine::Ref<engine::Label> m_SourceDetail;

  int32_t m_Id = 0;
  LatestIcon m_LatestIcon;
};

}  // namespace ui

#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class Label;
}
namespace net {
struct UserItem;
}

namespace ui {

// One of the things that a letter brings.
class MailItemUI : public engine::Component {
 public:
  void Init(const net::UserItem& item);

  FIELDS(m_ItemImage, m_RarityImage, m_CardPartImage, m_ItemAmount, m_RentalImage)

 private:
  engine::Ref<engine::Image> m_ItemImage;
  engine::Ref<engine::Image> m_RarityImage;
  engine::Ref<engine::Image> m_CardPartImage;
  engine::Ref<engine::Label> m_ItemAmount;
  engine::Ref<engine::Object> m_RentalImage;
  LatestIcon m_Icon;
};

}  // namespace ui

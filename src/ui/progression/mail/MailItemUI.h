#pragma once

#include <functional>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine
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
  // A callback for a picture that may come late. It does nothing once another thing is shown.
  std::function<void(engine::Shared<engine::Sprite>)> Filling(engine::Ref<engine::Image> image);

  engine::Ref<engine::Image> m_ItemImage;
  engine::Ref<engine::Image> m_RarityImage;
  engine::Ref<engine::Image> m_CardPartImage;
  engine::Ref<engine::Label> m_ItemAmount;
  engine::Ref<engine::Object> m_RentalImage;
  uint32_t m_Ticket = 0;
};

}  // namespace ui

/*
 * Declares the cell that MailUI fills for each entry of a mail's reward list. It keeps no copy of
 * the item, so a changed item needs another Init.
 */
#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Label;
class Object;
}  // namespace engine
namespace net {
struct UserItem;
}

namespace ui {

class ItemPicture;

// One attachment of a mail.
class MailItemUI : public engine::Component {
 public:
  void Init(const net::UserItem& item);

  FIELDS(m_Picture, m_ItemAmount, m_RentalImage)

 private:
  engine::Ref<ItemPicture> m_Picture;
  engine::Ref<engine::Label> m_ItemAmount;
  engine::Ref<engine::Object> m_RentalImage;
};

}  // namespace ui

/*
 * Loads pictures and drops answers that come too late, by comparing the ticket of a request with
 * the current one.
 */
#include "ui/widgets/rewards/LatestIcon.h"

#include "battle/actors/inventory/ItemPictures.h"
#include "engine/ui/Image.h"
#include "ui/widgets/Elements.h"

namespace ui {

void LatestIcon::Load(engine::Ref<engine::Image> image, const std::string& assetPath) {
  ShowSprite(image, nullptr);
  // Must come before Filling, which captures the new ticket.
  ++m_Ticket;
  battle::ItemPictures::GetItemSprite(assetPath, Filling(image));
}

std::function<void(engine::Shared<engine::Sprite>)> LatestIcon::Filling(
    engine::Ref<engine::Image> image) {
  // The reference lets a late answer notice that the cell is gone.
  return [self = engine::Ref(this), image, ticket = m_Ticket](const auto& sprite) {
    if (self && self->m_Ticket == ticket) ShowSprite(image, sprite);
  };
}

}  // namespace ui

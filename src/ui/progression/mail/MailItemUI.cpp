#include "ui/progression/mail/MailItemUI.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "net/protocol/ConvertToEnum.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

using battle::InventoryHelper;
using net::ItemGroupType;

ItemGroupType GroupOf(const net::UserItem& item) {
  const ItemGroupType group = net::ConvertToEnum::ToItemGroupType(item.ObjectType);
  return group == ItemGroupType::VirtualCurrency ? ItemGroupType::Currency : group;
}

}  // namespace

REGISTER_CLASS(MailItemUI, "Zarn.Vorn.Ui.MailItemUI");

void MailItemUI::Init(const net::UserItem& item) {
  ++m_Ticket;
  for (const auto& image : {m_ItemImage, m_RarityImage, m_CardPartImage}) {
    ShowSprite(image, nullptr);
  }
  m_ItemAmount->Text = std::to_string(item.Amount);
  m_RentalImage->SetActive(item.ExpireDate > 0);
  const auto facts = InventoryHelper::GetData(item.ItemId, GroupOf(item));
  if (!facts) return;

  const auto rarity = net::ItemRarity(facts->BattlePoint);
  InventoryHelper::GetItemSprite(facts->AssetPath, Filling(m_ItemImage));
  if (facts->EquipmentType == net::EquipmentType::Card) {
    InventoryHelper::GetCardRaritySprite(facts->AssetPath, Filling(m_RarityImage), rarity);
    InventoryHelper::GetCardPartSprite(facts->AssetPath, Filling(m_CardPartImage), facts->SubType);
  } else {
    InventoryHelper::GetItemRaritySprite(facts->AssetPath, Filling(m_RarityImage), rarity);
  }
}

std::function<void(engine::Shared<engine::Sprite>)> MailItemUI::Filling(
    engine::Ref<engine::Image> image) {
  return [self = engine::Ref(this), ticket = m_Ticket, image](const auto& sprite) {
    if (self && self->m_Ticket == ticket) ShowSprite(image, sprite);
  };
}

}  // namespace ui

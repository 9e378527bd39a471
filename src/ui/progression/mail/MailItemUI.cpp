#include "ui/progression/mail/MailItemUI.h"

#include "battle/actors/Rows.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "data/tables/ShopTables.h"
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
  for (const auto& image : {m_ItemImage, m_RarityImage, m_CardPartImage}) {
    ShowSprite(image, nullptr);
  }
  m_Icon.Cancel();
  m_ItemAmount->Text = std::to_string(item.Amount);
  m_RentalImage->SetActive(item.ExpireDate > 0);
  if (GroupOf(item) == ItemGroupType::Package) {
    const auto package = battle::FindRow<data::Package>(item.ItemId);
    return m_Icon.Load(m_ItemImage, package ? package->AssetPath : "");
  }
  const auto facts = InventoryHelper::GetData(item.ItemId, GroupOf(item));
  if (!facts) return;

  const std::string& path = facts->AssetPath;
  const auto rarity = net::ItemRarity(facts->BattlePoint);
  m_Icon.Load(m_ItemImage, path);
  if (facts->EquipmentType == net::EquipmentType::Card) {
    InventoryHelper::GetCardRaritySprite(path, m_Icon.Filling(m_RarityImage), rarity);
    InventoryHelper::GetCardPartSprite(path, m_Icon.Filling(m_CardPartImage), facts->SubType);
  } else {
    InventoryHelper::GetItemRaritySprite(path, m_Icon.Filling(m_RarityImage), rarity);
  }
}

}  // namespace ui

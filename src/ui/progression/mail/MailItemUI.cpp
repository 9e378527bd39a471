#include "ui/progression/mail/MailItemUI.h"

#include "battle/actors/Rows.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "data/tables/ShopTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "net/protocol/ConvertToEnum.h"
#include "ui/widgets/items/ItemPicture.h"

namespace ui {
namespace {

using net::ItemGroupType;

ItemGroupType GroupOf(const net::UserItem& item) {
  const ItemGroupType group = net::ConvertToEnum::ToItemGroupType(item.ObjectType);
  return group == ItemGroupType::VirtualCurrency ? ItemGroupType::Currency : group;
}

}  // namespace

REGISTER_CLASS(MailItemUI, "Zarn.Vorn.Ui.MailItemUI");

void MailItemUI::Init(const net::UserItem& item) {
  m_ItemAmount->Text = std::to_string(item.Amount);
  m_RentalImage->SetActive(item.ExpireDate > 0);
  if (GroupOf(item) == ItemGroupType::Package) {
    const auto package = battle::FindRow<data::Package>(item.ItemId);
    return m_Picture->ShowIcon(package ? package->AssetPath : "");
  }
  m_Picture->Show(battle::InventoryHelper::GetData(item.ItemId, GroupOf(item)));
}

}  // namespace ui

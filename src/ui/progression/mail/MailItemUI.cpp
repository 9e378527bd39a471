/*
 * Fills the cell of one attachment with its amount and picture. The rental mark appears only for
 * an ExpireDate above 0.
 */
#include "ui/progression/mail/MailItemUI.h"

#include "economy/inventory/ItemKind.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/items/ItemPicture.h"

namespace ui {

REGISTER_CLASS(MailItemUI, "Zarn.Vorn.Ui.MailItemUI");

void MailItemUI::Init(const net::UserItem& item) {
  m_ItemAmount->Text = AmountText(item.Amount);
  m_RentalImage->SetActive(item.ExpireDate > 0);
  m_Picture->Show(economy::FactsOf(item));
}

}  // namespace ui

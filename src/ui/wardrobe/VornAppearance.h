#pragma once

#include "ui/wardrobe/WornPage.h"

namespace ui {

class VornPreviewFashion;

// The fitting room's page for fashion. The player puts an item on with the button, with a double
// tap, or by dragging it to the body, and takes it off in the same ways.
class VornAppearance : public WornPage {
 public:
  // A rental of a year or more can be converted to a permanent item instead of being worn.
  engine::Callback<Slot, net::InventoryType> m_OnConvertRentalItem;
  // Where the selected piece is worn; in front if it isn't.
  engine::Callback<net::EquipmentSubType> OnWornShown;

  net::InventoryType InventoryType() const override { return net::InventoryType::Fashion; }
  // True if less than a minute is left. 0 means that it never expires.
  static bool IsExpire(int64_t expiryDate);

  void Close() override;
  // Call it when a class has put something on or taken it off.
  void ShowChange();

  void OnUseItemPointerUp() override;
  void OnConvertItemPointerUp() override;
  void OnPreview();

  FIELDS(BASE(WornPage), m_RentalObj, m_RentalText, m_ButtonActionConvertItem, m_PreviewButton,
         m_WarningIcon, m_VornPreviewFashion)
  OPERATIONS(&VornAppearance::OnPreview)

 private:
  Pocket GetPocket() const override;
  const economy::Worn& WornItems() const override;
  net::EquipmentPart GetEquipmentPart(int index) const override;
  bool IsShown(const net::SlotData& item) const override { return !IsExpire(item.ExpireDate); }
  void ShowItemInfo(int index, bool isEquipment) override;
  void ShowRental(const net::SlotData& item);
  void OnClearUI() override;
  void FillCell(BridgeUI& cell, int index) override;
  void OnDropOnBackpack(int index);
  void OnUseItemPointerDropUp(int targetIndex) override;

  engine::Ref<engine::Object> m_RentalObj;
  engine::Ref<engine::Label> m_RentalText;
  engine::Ref<engine::Object> m_ButtonActionConvertItem;
  engine::Ref<engine::Object> m_PreviewButton;
  engine::Ref<engine::Object> m_WarningIcon;
  engine::Ref<VornPreviewFashion> m_VornPreviewFashion;
};

}  // namespace ui

/*
 * Draws the backpack screen from the player's inventory and keeps it current through the
 * inventory's events. SetSystem has to run first, because it supplies the inventory that the pages
 * and counters read. Opening the screen leads through ShowPage, which closes one page, opens the
 * other and ends in Redraw. Redraw does nothing while the screen is hidden, so changes made in the
 * meantime appear at the next ShowPage.
 */
#include "ui/hud/items/VornLayerInventory.h"

#include <string>
#include <utility>

#include "battle/client/items/OwnInventory.h"
#include "engine/core/Object.h"
#include "engine/math/Color.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "framework/sound/SoundManager.h"
#include "framework/sound/VornSoundObject.h"
#include "framework/sound/VornSoundSystem.h"
#include "ui/hud/items/VornInventory.h"
#include "ui/hud/items/VornMaterialInventory.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/items/IVornInventory.h"

namespace ui {

using framework::SoundManager;
using framework::SoundType;
using framework::UniversalSoundName;

namespace {

// An overfull page counts as full too: 12 items with a capacity of 10 give "12/10" in the colour
// of the full message.
void ShowCount(engine::Label& text, engine::Label& fullMessage, int count, int capacity) {
  const bool isFull = count >= capacity;
  text.Text = engine::Format("{0}/{1}", count, capacity);
  text.Color = isFull ? fullMessage.Color : engine::Color::White;
  fullMessage.GetObject().SetActive(isFull);
}

}  // namespace

REGISTER_CLASS(VornLayerInventory, "Zarn.Vorn.Layer.VornLayerInventory");

bool VornLayerInventory::ShowsMaterials() const {
  return MaterialToggle->IsOn();
}

void VornLayerInventory::SetSystem(battle::client::OwnInventory& inventory) {
  m_Inventory = &inventory;
  Inventory->Setup(inventory);
  MaterialInventory->SetupBackpack(inventory.BackpackMaterialList, true,
                                   inventory.MaterialCapacity(), inventory.MaterialCapacity());
  inventory.OnChanged.Add(this, &VornLayerInventory::Redraw);
  inventory.OnMoneyChanged.Add(this, &VornLayerInventory::UpdatePlayerCurrency);
  // The event reports only later changes, so the present amount is shown once here.
  UpdatePlayerCurrency(inventory.Money());
}

void VornLayerInventory::OpenBackpackItem() {
  // Has to precede ShowPage, whose Redraw returns early while the screen is hidden.
  DialogShow();
  ItemToggle->SetSilently(true);
  ShowPage();
  SoundManager::PlayAudio(SoundType::SoundEffect, UniversalSoundName::OpenBackpack);
}

void VornLayerInventory::ShowPage() {
  if (!m_Inventory) return;
  IVornInventory* shown = Inventory.Get();
  IVornInventory* hidden = MaterialInventory.Get();
  // Items are the default. One swap decides both which page closes and which opens.
  if (MaterialToggle->IsOn()) std::swap(shown, hidden);
  hidden->Close();
  shown->Open();
  shown->OpenBackpack();
  Redraw();
}

void VornLayerInventory::Redraw() {
  if (!IsVisible()) return;
  if (Inventory->IsOpen()) {
    Inventory->UpdateGrid();
  } else {
    // FillSlot gets the difference, not the total: with a capacity of 30 and a MaxSlot of 20, it
    // is passed 10.
    MaterialInventory->FillSlot(m_Inventory->MaterialCapacity() - MaterialInventory->MaxSlot);
  }
  ShowCount(*ItemCount, *ItemFullMessage, m_Inventory->BackpackItemList.Count(),
            m_Inventory->Capacity());
  ShowCount(*MaterialCount, *MaterialFullMessage, m_Inventory->BackpackMaterialList.Count(),
            m_Inventory->MaterialCapacity());
}

void VornLayerInventory::UpdatePlayerCurrency(int32_t money) {
  m_CurrencyText->Text = AmountText(money);
}

void VornLayerInventory::CloseBackpack() {
  SoundManager::PlayAudio(SoundType::SoundEffect, UniversalSoundName::CloseInterface);
  DialogHide();
}

void VornLayerInventory::DialogHide() {
  // Keeps a repeated call from reporting OnDialogHide again.
  if (!GetObject().IsActive()) return;
  Inventory->Close();
  ZarnBaseDialog::DialogHide();
  OnDialogHide();
}

}  // namespace ui

/*
 * Fills the level-up dialog with the new level and a cell for each reward that has item facts,
 * then changes the dialog's sort order and plays a sound. The cells come from an object pool under
 * the template's name, so Init has to register the template before ShowLevelUp runs. m_ItemList
 * holds the borrowed cells until the next ShowLevelUp or DialogDelete gives them back.
 */
#include "ui/progression/VornLayerLevelUp.h"

#include <algorithm>

#include "economy/inventory/ItemKind.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "framework/sound/SoundManager.h"
#include "ui/widgets/rewards/ItemLevelUpUI.h"

namespace ui {

using framework::ObjectType;
using Pools = framework::VornObjectPoolingManager;

namespace {
constexpr float CellsThatFit = 5;  // if there are more rewards, the row shrinks to this width
}

REGISTER_CLASS(VornLayerLevelUp, "Zarn.Vorn.Layer.VornLayerLevelUp");

void VornLayerLevelUp::Init() {
  // The pools are shared, so an earlier Init may have registered the template already.
  if (!Pools::Contain(ObjectType::UI, ItemLevelUpTemplate->Name())) {
    Pools::Add(ObjectType::UI, ItemLevelUpTemplate);
  }
}

void VornLayerLevelUp::ShowLevelUp(int32_t level,
                                   const engine::Shared<net::UserInventory>& userInventory) {
  ReturnCells();
  LevelText->Text = std::to_string(level);
  if (userInventory && userInventory->BackpackItemList) {
    for (const auto& item : userInventory->BackpackItemList) {
      if (item) AddCell(*item);
    }
  }
  m_RewardsTitle->SetActive(!m_ItemList.empty());
  // With 8 rewards the scale is 5 / 8 = 0.625. With 3, the maximum is 5 and the scale stays 1.
  const float cells = std::max(CellsThatFit, float(m_ItemList.size()));
  Content->SetLocalScale(engine::Vector3::One * (CellsThatFit / cells));
  m_System->CommandChangeSort(DialogType(), framework::ZarnDialogSort::Font);
  framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                     framework::UniversalSoundName::LevelUp);
}

void VornLayerLevelUp::OnClickCollect() {
  // Replaces the order set by ShowLevelUp, so the hidden dialog does not keep it.
  m_System->CommandChangeSort(DialogType(), framework::ZarnDialogSort::High);
  DialogHide();
}

void VornLayerLevelUp::DialogDelete() {
  ReturnCells();
  ZarnBaseDialog::DialogDelete();
}

void VornLayerLevelUp::AddCell(const net::UserItem& item) {
  const auto facts = economy::FactsOf(item);
  if (!facts) return;
  const auto cell = Pools::Get(ObjectType::UI, ItemLevelUpTemplate->Name(), Content, false);
  // A pooled cell may still have the scale and the inactive state of its last use.
  cell->SetLocalScale(engine::Vector3::One);
  cell->SetActive(true);
  cell->GetComponent<ItemLevelUpUI>()->Init(facts->AssetPath, facts->Name, item.ReceivedAmount);
  m_ItemList.push_back(cell);
}

void VornLayerLevelUp::ReturnCells() {
  // The exchange empties the list first, so a second call cannot return the same cell twice.
  for (const auto& cell : std::exchange(m_ItemList, {})) Pools::Return(ObjectType::UI, cell, false);
}

}  // namespace ui

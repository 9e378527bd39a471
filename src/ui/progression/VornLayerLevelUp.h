#pragma once

#include <vector>

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Label;
}
namespace net {
struct UserInventory;
struct UserItem;
}  // namespace net

namespace ui {

// Shows a new account level and its rewards in front of all other screens.
class VornLayerLevelUp : public framework::ZarnBaseDialog {
 public:
  engine::Ref<engine::Label> LevelText;
  engine::Ref<engine::Object> Content;
  engine::Ref<engine::Object> ItemLevelUpTemplate;

  void Init();
  // The rewards may be none. Items without a row are left out.
  void ShowLevelUp(int32_t level, const engine::Shared<net::UserInventory>& userInventory);
  void OnClickCollect();

  void DialogDelete() override;

  FIELDS(BASE(ZarnBaseDialog), LevelText, Content, ItemLevelUpTemplate, m_RewardsTitle)
  OPERATIONS(&VornLayerLevelUp::OnClickCollect)

 private:
  void AddCell(const net::UserItem& item);
  void ReturnCells();

  engine::Ref<engine::Object> m_RewardsTitle;
  std::vector<engine::Ref<engine::Object>> m_ItemList;
};

}  // namespace ui

#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Button;
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace ui {

class ClassCatalogue;
class SkillDraft;
class SubClassCard;

// Asks for confirmation before skills are learned or reset, and lets the player choose the path of
// a class. It is closed with Cancel or by its owner.
class ClassroomPopup : public engine::Component {
 public:
  struct ResetItem {
    engine::Shared<engine::Sprite> Icon;
    engine::Shared<engine::Sprite> Frame;
    std::string Name;
    int32_t Owned = 0;
    int32_t Required = 1;
  };

  void ShowConfirmUpgradePopUp(const engine::Shared<engine::Sprite>& spIcon, int32_t totalCostSp,
                               engine::Callback<> confirm);
  // If the player does not have enough of the item, the reset cannot be confirmed.
  void ShowResetSkillPopUp(const std::string& clubName, const ResetItem& item,
                           engine::Callback<> confirm);
  // Offers the sub-classes whose plan can buy a level now.
  void ShowQuickUpgradePopUp(int32_t classId, const ClassCatalogue& classes,
                             const SkillDraft& draft,
                             const std::function<void(int32_t subClassNumber)>& choose);
  void Confirm() { m_OnConfirm(); }
  void Cancel();

  FIELDS(m_UpgradeSkillPopup, m_UpgradeSpIcon, m_UpgradeSpText, m_ResetSkillPopup,
         m_ResetHeaderText, m_ResetItemBg, m_ResetItemIcon, m_ResetItemInfoText,
         m_ResetItemCountText, m_ResetShopButton, m_ResetConfirmButton, m_QuickUpgradePopup,
         m_SubClassButtonList)
  OPERATIONS(&ClassroomPopup::Confirm, &ClassroomPopup::Cancel)

 private:
  void Open(const engine::Ref<engine::Object>& popup);

  engine::Ref<engine::Object> m_UpgradeSkillPopup;
  engine::Ref<engine::Image> m_UpgradeSpIcon;
  engine::Ref<engine::Label> m_UpgradeSpText;
  engine::Ref<engine::Object> m_ResetSkillPopup;
  engine::Ref<engine::Label> m_ResetHeaderText;
  engine::Ref<engine::Image> m_ResetItemBg;
  engine::Ref<engine::Image> m_ResetItemIcon;
  engine::Ref<engine::Label> m_ResetItemInfoText;
  engine::Ref<engine::Label> m_ResetItemCountText;
  engine::Ref<engine::Button> m_ResetShopButton;  // visible if the item is missing
  engine::Ref<engine::Button> m_ResetConfirmButton;
  engine::Ref<engine::Object> m_QuickUpgradePopup;
  std::vector<engine::Ref<SubClassCard>> m_SubClassButtonList;

  engine::Callback<> m_OnConfirm;
};

}  // namespace ui

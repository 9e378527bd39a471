/*
 * Drives three dialogs that share one parent object. Each Show method fills its dialog and ends in
 * Open, which shows that dialog and hides the other two. The upgrade and reset dialogs store their
 * callback in m_OnConfirm, which Confirm runs; the quick upgrade dialog answers through the press
 * handlers of its cards instead. Cancel hides the parent and leaves the stored callback in place.
 */
#include "ui/wardrobe/classroom/ClassroomPopup.h"

#include "data/localize/LocalizeSystem.h"
#include "data/tables/CharacterTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/wardrobe/classroom/ClassCatalogue.h"
#include "ui/wardrobe/classroom/SkillDraft.h"
#include "ui/wardrobe/classroom/SubClassCard.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Format;

REGISTER_CLASS(ClassroomPopup, "Zarn.Vorn.Layer.Classroom.ClassroomPopup");

void ClassroomPopup::ShowConfirmUpgradePopUp(const engine::Shared<engine::Sprite>& spIcon,
                                             int32_t totalCostSp, engine::Callback<> confirm) {
  // Without an icon, the picture from the last call stays.
  if (spIcon) m_UpgradeSpIcon->Sprite = spIcon;
  SetText(m_UpgradeSpText, AmountText(totalCostSp));
  m_OnConfirm = std::move(confirm);
  Open(m_UpgradeSkillPopup);
}

void ClassroomPopup::ShowResetSkillPopUp(const std::string& clubName, const ResetItem& item,
                                         engine::Callback<> confirm) {
  SetText(m_ResetHeaderText, Format(data::LocalizeSystem::Get("RESET_ALL_SKILL_POINT"), clubName));
  if (item.Icon) m_ResetItemIcon->Sprite = item.Icon;
  if (item.Frame) m_ResetItemBg->Sprite = item.Frame;
  SetText(m_ResetItemInfoText, CountText(item.Required) + " " + item.Name);
  SetText(m_ResetItemCountText, AmountText(item.Owned));
  // With 1 required, owning 1 enables the confirm button and hides the shop; owning 0 does the
  // opposite.
  const bool isEnough = item.Owned >= item.Required;
  m_ResetConfirmButton->IsInteractable = isEnough;
  SetShown(m_ResetShopButton, !isEnough);
  m_OnConfirm = std::move(confirm);
  Open(m_ResetSkillPopup);
}

void ClassroomPopup::ShowQuickUpgradePopUp(
    int32_t classId, const ClassCatalogue& classes, const SkillDraft& draft,
    const std::function<void(int32_t subClassNumber)>& choose) {
  SubClassCard::ShowAll(m_SubClassButtonList, classId, classes);
  const auto row = classes.GetCharacterClassData(classId);
  // Cards and sub-classes are paired by index, so the shorter list sets the limit: 3 cards and 2
  // sub-classes give 2 handlers.
  const int count = std::min(int(m_SubClassButtonList.size()), row->CharacterSubclassList.Count());
  for (int i = 0; i < count; ++i) {
    SubClassCard& card = *m_SubClassButtonList[i];
    const int32_t number = row->CharacterSubclassList[i]->SubClassNumber;
    card.GetObject().GetComponent<engine::Button>()->IsInteractable =
        draft.CanQuickUpgrade(classId, number);
    // The handler runs after this method has returned, so it holds copies of the number and of
    // choose. Cancel comes first because choose may open another dialog here, which a later Cancel
    // would hide.
    card.OnPress = [this, number, choose] {
      Cancel();
      choose(number);
    };
  }
  Open(m_QuickUpgradePopup);
}

void ClassroomPopup::Cancel() {
  GetObject().SetActive(false);
}

void ClassroomPopup::Open(const engine::Ref<engine::Object>& popup) {
  for (const auto& each : {m_UpgradeSkillPopup, m_ResetSkillPopup, m_QuickUpgradePopup}) {
    SetShown(each, each == popup);
  }
  GetObject().SetActive(true);
}

}  // namespace ui

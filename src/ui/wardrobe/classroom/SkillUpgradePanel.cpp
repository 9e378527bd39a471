/*
 * Connects the tree, the skill details and the popups through one draft of planned levels. Init
 * must come first, then LoadUserData, which creates the draft that the other methods use. Each
 * change goes to the draft first and is then shown in both panels. When the club changes or the
 * screen closes, a plan that isn't empty is stored by club, and it is repeated on the next visit.
 * Levels become learned only through OnUpdateUserSkill, which starts the draft again from the
 * account.
 */
#include "ui/wardrobe/classroom/SkillUpgradePanel.h"

#include <algorithm>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "ui/wardrobe/classroom/ClassCatalogue.h"
#include "ui/wardrobe/classroom/ClassroomPopup.h"
#include "ui/wardrobe/classroom/SkillInfoPanel.h"
#include "ui/wardrobe/classroom/SkillTreePanel.h"

namespace ui {
namespace {

using battle::InventoryHelper;
using engine::Shared;

const net::UserFullData& Account() {
  return *data::UserCache()->CurrentCharacterFullData();
}

// None if the account has no skill list or no entry for the club.
Shared<net::UserSkill> LearntIn(data::CharacterClassDepartment department) {
  const auto& all = Account().Data->UserSkillList;
  if (!all) return nullptr;
  const auto found = std::ranges::find(all, uint8_t(department), &net::UserSkill::DepartmentId);
  return found == all.end() ? nullptr : *found;
}

}  // namespace

REGISTER_CLASS(SkillUpgradePanel, "Zarn.Vorn.Layer.Classroom.SkillUpgradePanel");

void SkillUpgradePanel::Init(ClassroomPopup& popup) {
  m_Popup = &popup;
  m_SkillTreePanel->OnSelectedSkill = {this, &SkillUpgradePanel::OnSelectedSkill};
}

void SkillUpgradePanel::LoadUserData(Department department, const ClassCatalogue& classes) {
  // Done once: the tree panel keeps the addresses of the trees and the draft, so they must not be
  // created again while it uses them.
  if (!m_Lessons) {
    m_Classes = &classes;
    m_Lessons.emplace();
    m_SkillTreePanel->Init(m_Lessons->Trees, m_Lessons->Draft, classes);
  }
  SetSelectedGroupClass(department, false);
}

void SkillUpgradePanel::SetSelectedGroupClass(Department department, bool checkSame) {
  if (checkSame && department == m_SelectedClassDepartment) return;
  // Must come before the next line and before Begin, as it stores the old draft under the old
  // club.
  KeepPlan();
  m_SelectedClassDepartment = department;
  // Makes the skill that the new tree opens with count as a new selection.
  m_SelectedSkillId = -1;
  m_SkillTreePanel->ReturnAllPool();
  // The draft must be complete, with its stored plan, before SetSkillTree reads levels from it.
  m_Lessons->Draft.Begin(LearntIn(department), Account().Data->Level);
  if (const auto plan = m_Plans.find(department); plan != m_Plans.end())
    m_Lessons->Draft.Repeat(*plan->second);
  m_SkillTreePanel->SetSkillTree(department);
}

void SkillUpgradePanel::KeepPlan() {
  // No club is selected before the first load or after OnClose. The test comes first because
  // m_Lessons may not exist yet.
  if (m_SelectedClassDepartment && !m_Lessons->Draft.IsEmpty())
    m_Plans[*m_SelectedClassDepartment] = m_Lessons->Draft.Changes();
}

void SkillUpgradePanel::OnUpdateUserSkill(const net::UserSkill& update) {
  // The popup closes even if the update is for another club.
  m_Popup->Cancel();
  if (!m_SelectedClassDepartment || update.DepartmentId != int32_t(*m_SelectedClassDepartment))
    return;
  // Begin comes before the buttons are reset, as they read the draft. The effects come last, since
  // they are ignored on a skill that still counts as locked. Learned skills of another class have
  // no button here and are passed over.
  m_Lessons->Draft.Begin(LearntIn(*m_SelectedClassDepartment), Account().Data->Level);
  m_SkillTreePanel->ResetAllSkillLevel();
  for (const auto& learnt : update.ClassSkillList)
    m_SkillTreePanel->SetConfirmParticle(learnt->SkillId);
  m_SkillInfoPanel->UpdateInfo(m_SelectedSkillId, m_Lessons->Draft);
}

void SkillUpgradePanel::OnClose() {
  // Needs the selected club, so it must run before the reset below.
  KeepPlan();
  m_SelectedClassDepartment.reset();
  m_SkillTreePanel->ReturnAllPool();
  m_Popup->Cancel();
}

void SkillUpgradePanel::OnSelectedSkill(int32_t classId, int32_t skillId) {
  // The skill alone isn't enough: it is -1 for each class that opens without a visible skill, and
  // the details must still change with the class.
  if (skillId == m_SelectedSkillId && classId == m_SelectedClassId) return;
  m_SelectedClassId = classId;
  m_SelectedSkillId = skillId;
  m_SkillTreePanel->SetSelectedParticle(skillId);
  if (const auto row = m_Classes->GetCharacterClassData(classId))
    m_SkillInfoPanel->SetClass(*row, m_Classes->GetClassObject(classId).Get());
  m_SkillInfoPanel->UpdateInfo(skillId, m_Lessons->Draft);
  m_SkillInfoPanel->ScrollToTop();
}

void SkillUpgradePanel::OnUpgrade() {
  m_Lessons->Draft.Upgrade(m_SelectedSkillId);
  // The changed skill is where the effects start that run to skills it has unlocked.
  ShowChange(m_SelectedSkillId);
}

void SkillUpgradePanel::OnDowngrade() {
  m_Lessons->Draft.Downgrade(m_SelectedSkillId);
  ShowChange(m_SelectedSkillId);
}

void SkillUpgradePanel::ShowChange(int32_t changedSkillId) {
  m_SkillTreePanel->ShowDraft(changedSkillId);
  m_SkillInfoPanel->UpdateInfo(m_SelectedSkillId, m_Lessons->Draft);
}

void SkillUpgradePanel::OnClear() {
  m_Lessons->Draft.Clear();
  // Unlike ShowDraft, this also gives the levels back the look of learned ones.
  m_SkillTreePanel->ResetAllSkillLevel();
  m_SkillInfoPanel->UpdateInfo(m_SelectedSkillId, m_Lessons->Draft);
}

void SkillUpgradePanel::OnQuickUpgrade() {
  m_Popup->ShowQuickUpgradePopUp(
      m_SelectedClassId, *m_Classes, m_Lessons->Draft, [this](int32_t subClassNumber) {
        m_Lessons->Draft.QuickUpgrade(m_Lessons->Trees.PlanOf(m_SelectedClassId, subClassNumber));
        // Several skills may have changed at once, so there is no single start for line effects.
        // With -1 none are shown.
        ShowChange(-1);
      });
}

void SkillUpgradePanel::OnConfirmUpgrade() {
  // A draft that costs nothing has nothing to confirm.
  if (m_Lessons->Draft.TotalSpCost() == 0) return;
  const auto asset = m_Classes->GetClassObject(m_SelectedClassId);
  m_Popup->ShowConfirmUpgradePopUp(
      asset ? asset->SpIcon : nullptr, m_Lessons->Draft.TotalSpCost(),
      [this, changes = m_Lessons->Draft.Changes()] { OnLearnSkill(changes); });
}

void SkillUpgradePanel::ShowReset(int32_t userItemId, int32_t ownedCount) {
  const auto item = InventoryHelper::LoadUsableItemData(data::EffectKey::SkillReset);
  const auto asset = item ? InventoryHelper::GetItemObject(item->AssetPath) : nullptr;
  // Without the item, its asset or a selected club, no popup opens.
  if (!asset || !m_SelectedClassDepartment) return;
  // Copied so that the reset applies to the club named in the popup, whichever is selected when it
  // is confirmed.
  const Department department = *m_SelectedClassDepartment;
  m_Popup->ShowResetSkillPopUp(
      data::LocalizeSystem::Get(engine::ToUpper(engine::EnumText(department))),
      {.Icon = asset->ItemSprite,
       .Frame = InventoryHelper::GetItemRaritySprite(item->Rarity),
       .Name = item->Name,
       .Owned = ownedCount},
      [this, department, userItemId] { OnResetSkill(department, userItemId); });
}

}  // namespace ui

/*
 * Turns a list of weapons into one button for each class, with the sub-classes that those weapons
 * stand for. Initialise groups the weapons by class, sorts the classes and copies a template for
 * each of them. A choice goes through Choose, either to the callback or to the player's commands.
 * Pressing and releasing a button switch the whole row between an unmarked state and one where the
 * selected class is marked.
 */
#include "ui/hud/controls/VornLayerClassPreview.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "battle/actors/PlayerCommands.h"
#include "data/cache/VornUserCache.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "ui/hud/controls/PreviewClassButton.h"
#include "ui/widgets/Catalogue.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {

using engine::Object;
using engine::Ref;

namespace {

// Whoever returns to the waiting area has chosen already.
int32_t PresentClass() {
  // The class follows from the weapon in the user's cached details. Without details or a known
  // weapon it is Freshman.
  const auto& own = data::UserCache()->FullDetail();
  const auto weapon = own ? FindRow<data::Equipment>(own->WeaponId) : nullptr;
  return weapon ? weapon->CharacterClassId : int32_t(net::ClassType::Freshman);
}

}  // namespace

REGISTER_CLASS(VornLayerClassPreview, "Zarn.Vorn.Layer.ClassPreview.VornLayerClassPreview");

void VornLayerClassPreview::OnCreate() {
  ZarnBaseDialog::OnCreate();
  // Looks up OnClickGuide at the time of the click, so it may be set after the screen was created.
  // OnUpdate hides the button while it is not set.
  m_QuestionButton->SetOnPointerUp([this] { OnClickGuide(); });
}

void VornLayerClassPreview::OnUpdate() {
  SetShown(m_PreviewHint, !m_IsPressed);
  SetShown(m_QuestionButton, OnClickGuide && !m_IsPressed);
}

void VornLayerClassPreview::SetShowHeader(bool isShow) {
  SetShown(m_PreviewHeader, isShow);
}

void VornLayerClassPreview::Initialise(const std::vector<int32_t>& weaponList) {
  // The list is emptied before its buttons are destroyed, so Initialise can be called again with
  // other weapons.
  for (const auto& button : std::exchange(m_PreviewClassButtonList, {}))
    button->GetObject().Destroy();
  // Has to be stored first: the grouping below reads it, and Choose later searches it for the
  // index.
  m_WeaponList = weaponList;
  std::vector<OfferedClass> classes = LoadPreviewClassEquipments();
  // Sorts by the place in m_ClassOrderList. A class that is not listed gets the end and comes
  // last, and the stable sort keeps such classes in the order of the weapons. With the order 3, 1
  // the classes 1, 2, 3 become 3, 1, 2.
  std::ranges::stable_sort(classes, {}, [this](const OfferedClass& offered) {
    return std::ranges::find(m_ClassOrderList, net::ClassType(offered.ClassId));
  });
  for (const OfferedClass& offered : classes) AddButton(offered);
  ShowSelectedPreviewButton();
}

std::vector<VornLayerClassPreview::OfferedClass> VornLayerClassPreview::LoadPreviewClassEquipments()
    const {
  std::vector<OfferedClass> classes;
  for (const int32_t weaponId : m_WeaponList) {
    const auto weapon = FindRow<data::Equipment>(weaponId);
    // Ids without a row are skipped, but they still count in the index that Choose reports.
    if (!weapon) continue;
    auto offered = std::ranges::find(classes, weapon->CharacterClassId, &OfferedClass::ClassId);
    if (offered == classes.end()) offered = classes.insert(offered, {weapon->CharacterClassId, {}});
    const auto known = std::ranges::find_if(
        offered->Weapons, [&](const auto& other) { return other->SubClass == weapon->SubClass; });
    // Only a strictly lower rarity replaces the known weapon, so of equal ones the first stays.
    // Rarities 3, 1, 1 keep the second weapon.
    if (known == offered->Weapons.end()) {
      offered->Weapons.push_back(weapon);
    } else if (weapon->Rarity < (*known)->Rarity) {
      *known = weapon;
    }
  }
  return classes;
}

void VornLayerClassPreview::AddButton(const OfferedClass& offered) {
  const auto row = FindRow<data::CharacterClass>(offered.ClassId);
  const auto asset =
      FindAsset<data::CharacterClass, data::VornActorCharacterObject>(offered.ClassId);
  // A class without an asset gets no button.
  if (!asset) return;
  const Ref<Object> copy =
      Object::Copy(m_PreviewClassButtonTemplate, m_PreviewClassButtonContainer);
  const Ref<PreviewClassButton> button = copy->GetComponent<PreviewClassButton>();

  std::vector<PreviewClassButton::SubClassButtonData> subClasses;
  for (const auto& weapon : offered.Weapons) {
    const auto& rows = row->CharacterSubclassList;
    const auto subClass = std::ranges::find_if(
        rows, [&](const auto& other) { return other->SubClassNumber == weapon->SubClass; });
    // A sub-class without a row is left out, while one without an icon is still offered, with a
    // null sprite.
    if (subClass == rows.end()) continue;
    const auto icon = std::ranges::find(asset->SubClassIconList, weapon->SubClass,
                                        &data::SubClassIcon::SubClassId);
    // The callback keeps the id of the weapon, which is what Choose needs, and the button to be
    // marked.
    subClasses.push_back({(*subClass)->Name,
                          icon == asset->SubClassIconList.end() ? nullptr : icon->SubClassSprite,
                          [this, button, id = weapon->Id] { Choose(id, button); }});
  }
  button->SetButton(row->Name, asset->ClassIcon, asset->ClassIconBg, std::move(subClasses));
  button->OnPressed = {this, &VornLayerClassPreview::OnButtonPressed};
  button->OnReleased = {this, &VornLayerClassPreview::ShowSelectedPreviewButton};
  m_PreviewClassButtonList.push_back(button);
  // Marks the class that the player already has. Initialise shows the mark after the last button
  // was added.
  if (offered.ClassId == PresentClass()) m_SelectedPreviewButton = button;
}

void VornLayerClassPreview::Choose(int32_t weaponId, Ref<PreviewClassButton> button) {
  // Only records the button. The marks change when ShowSelectedPreviewButton runs next.
  m_SelectedPreviewButton = button;
  if (framework::IsStandalone()) {
    // In the list 501, 502, 503 the weapon 502 gives 1.
    return m_ChangeCallback(int(std::ranges::find(m_WeaponList, weaponId) - m_WeaponList.begin()));
  }
  // Without commands nothing is sent, but the button stays recorded as selected.
  if (const auto& commands = battle::PlayerCommands::Current()) commands->ChangeClass(weaponId);
}

// Clears the marks of all buttons for the time of the press. The hint and the guide button follow
// in OnUpdate through m_IsPressed.
void VornLayerClassPreview::OnButtonPressed() {
  m_IsPressed = true;
  SetShowHeader(false);
  for (const auto& button : m_PreviewClassButtonList) {
    button->IsActive(false);
    button->ShowSelectedClass(false);
  }
}

// Also runs when the screen is disabled, so a press that is cut off does not leave m_IsPressed
// set. Without a selected button none is marked.
void VornLayerClassPreview::ShowSelectedPreviewButton() {
  m_IsPressed = false;
  for (const auto& button : m_PreviewClassButtonList) {
    button->IsActive(button == m_SelectedPreviewButton);
    button->ShowSelectedClass(button == m_SelectedPreviewButton);
  }
}

}  // namespace ui

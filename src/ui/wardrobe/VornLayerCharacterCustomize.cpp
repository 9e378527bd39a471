/*
 * Runs the fitting room: four pages share one Wardrobe, and the avatar is the mannequin. A change
 * of class, page or choice ends in Redress, which builds a look from the class and the chosen
 * uniform and hair style and passes it to DressIn. DressIn compares it with m_Shown, so OnDressed
 * has to record what the avatar really wears before the first comparison. Init must run before the
 * room is shown.
 */
#include "ui/wardrobe/VornLayerCharacterCustomize.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Toggle.h"
#include "ui/wardrobe/VornAppearance.h"
#include "ui/wardrobe/VornCard.h"
#include "ui/wardrobe/VornHairStyle.h"
#include "ui/wardrobe/VornUniform.h"
#include "ui/widgets/CharacterPreview.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(ClassMenuToggle, "Zarn.Vorn.Wardrobe.ClassMenuToggle");
REGISTER_CLASS(VornLayerCharacterCustomize, "Zarn.Vorn.Layer.VornLayerCharacterCustomize");

void VornLayerCharacterCustomize::Init(economy::HallInventory& owned, economy::ClassLooks& looks) {
  m_Wardrobe.emplace(Wardrobe{owned, looks});
  m_Appearance->Init(*m_Wardrobe);
  m_Uniform->Init(*m_Wardrobe);
  m_HairStyle->Init(*m_Wardrobe);
  m_Card->Init(*m_Wardrobe);
  m_Appearance->OnWornShown = {this, &VornLayerCharacterCustomize::ShowPart};
  // A new uniform or hair style needs no handling of its own, since Redress asks both pages again.
  m_Uniform->OnChosen = m_HairStyle->OnChosen = {this, &VornLayerCharacterCustomize::Redress};
}

void VornLayerCharacterCustomize::DialogShow() {
  ZarnBaseDialog::DialogShow();
  if (!m_Wardrobe) return;
  const auto shown = std::ranges::find(ClassMenuToggles, LoadoutClass(),
                                       [](const auto& menu) { return menu->ClassId; });
  // If no toggle has the avatar's class, for example because LoadoutClass gives 0 without an
  // avatar, the first toggle is used. The list must not be empty, or at() throws.
  const auto& menu = shown == ClassMenuToggles.end() ? ClassMenuToggles.at(0) : *shown;
  m_Wardrobe->ClassId = menu->ClassId;
  menu->Toggle->SetSilently(true);
  CheckCurrentClass();
  UniformToggle->SetSilently(true);
  m_Uniform->Open();
  OnDressed();
}

void VornLayerCharacterCustomize::DialogHide() {
  // The base class is called last, because IsVisible has to tell here whether the room was open.
  if (IsVisible() && m_Wardrobe) {
    CloseAll();
    // This uses the class that the avatar wears, not the selected one. After looking at class 3
    // while appearing in class 2, the avatar goes back to the look of class 2.
    DressIn(m_Wardrobe->Looks.GetClassAppearance(LoadoutClass()));
  }
  ZarnBaseDialog::DialogHide();
}

void VornLayerCharacterCustomize::LoadUserData() {
  if (!IsVisible()) return;
  CheckCurrentClass();
  m_Appearance->Refresh();
  m_Card->Refresh();
  m_Uniform->Refresh();
  m_HairStyle->Refresh();
  Redress();
}

void VornLayerCharacterCustomize::CheckCurrentClass() {
  const int32_t shown = LoadoutClass();
  for (const auto& menu : ClassMenuToggles) SetShown(menu->CurrentClass, menu->ClassId == shown);
  MyLoadoutToggle->SetSilently(m_Wardrobe->ClassId == shown);
}

// If the change concerns the class that the avatar wears, other code has already updated it.
void VornLayerCharacterCustomize::OnLoadoutChanged(int32_t classId) {
  if (IsVisible() && classId == m_Wardrobe->ClassId && classId != LoadoutClass()) Redress();
}

void VornLayerCharacterCustomize::OnDressed() {
  const auto own = battle::LocalCharacter();
  if (!own || !IsVisible()) return;
  CheckCurrentClass();
  m_Shown = engine::New<net::UserAppearance>();
  // A fresh copy of the avatar's look replaces the remembered one, so Redress compares with what
  // was just put on and restores the selection if it differs.
  m_Shown->Copy(own->UserDetail->UserAppearance);
  Redress();
}

void VornLayerCharacterCustomize::Redress() {
  const auto look = m_Wardrobe->Looks.GetClassAppearance(m_Wardrobe->ClassId);
  m_Uniform->Dress(*look);
  // Both pages must change the look before DressIn gets it, because DressIn compares the finished
  // result.
  m_HairStyle->Dress(*look);
  DressIn(look);
}

// Rebuilding a body is slow, so it is skipped if nothing has changed.
void VornLayerCharacterCustomize::DressIn(const engine::Shared<net::UserAppearance>& look) {
  const auto own = battle::LocalCharacter();
  // The exchange stores the new look and compares the former one with it. Without an avatar it is
  // not reached, so m_Shown stays as it was.
  if (!own || *std::exchange(m_Shown, look) == *look) return;
  m_Wardrobe->Looks.UpdateActorUserAppearance(*own, *look, false);
  m_Wardrobe->Looks.OnUpdateActorUserAppearance(*own);
}

// A toggle also calls this when it is switched off.
void VornLayerCharacterCustomize::OnClassMenuToggle(int32_t classId) {
  const auto menu =
      std::ranges::find(ClassMenuToggles, classId, [](const auto& each) { return each->ClassId; });
  if (menu == ClassMenuToggles.end() || !(*menu)->Toggle->IsOn()) return;
  // The class has to be stored first, because LoadUserData redresses the avatar from it.
  m_Wardrobe->ClassId = classId;
  LoadUserData();
  m_Appearance->SelectFirst();
  m_Card->SelectFirst();
}

// The mark only moves when the lobby has agreed, so a refusal needs no undo.
void VornLayerCharacterCustomize::OnMyLoadoutToggle(bool isOn) {
  // This puts the toggle back to the actual state. If the avatar wears class 2 and class 3 is
  // selected, the toggle goes off again and the request for 3 is sent. OnDressed marks it later.
  CheckCurrentClass();
  if (isOn) OnSelectLoadout(m_Wardrobe->ClassId);
}

void VornLayerCharacterCustomize::OpenAppearance(bool isOn) {
  if (isOn) OpenPage(*m_Appearance);
}

void VornLayerCharacterCustomize::OpenUniform(bool isOn) {
  if (isOn) OpenPage(*m_Uniform);
}

void VornLayerCharacterCustomize::OpenHairStyle(bool isOn) {
  if (isOn) OpenPage(*m_HairStyle);
}

void VornLayerCharacterCustomize::OpenCard(bool isOn) {
  if (isOn) OpenPage(*m_Card);
}

template <class Page>
void VornLayerCharacterCustomize::OpenPage(Page& page) {
  // Closing all pages first leaves just the new one open and turns the avatar back to the upper
  // body.
  CloseAll();
  page.Open();
  Redress();
}

void VornLayerCharacterCustomize::ShowPart(net::EquipmentSubType part) {
  const float turn = CharacterPreview::TurnFor(part);
  // Turn gets the difference from the last angle. If m_Turn is 30 and the part needs 180, the
  // avatar turns by 150. Without an avatar m_Turn keeps its value.
  if (const auto own = battle::LocalCharacter())
    own->GetObject().Turn({0, turn - std::exchange(m_Turn, turn), 0});
}

void VornLayerCharacterCustomize::CloseAll() {
  ShowPart(net::EquipmentSubType::UpperBody);
  m_Appearance->Close();
  m_Uniform->Close();
  m_HairStyle->Close();
  m_Card->Close();
}

}  // namespace ui

/*
 * Runs the selecting, equipping and crafting that the skin pages share, while a subclass supplies
 * the owned items, the body part and the drawing. Refresh drops the selection and has ShowClass
 * make a new one through Choose. OnSubmit then reports either an owned item to equip or a recipe
 * to craft. After a craft, CraftCompleted sends the same selection through OnSubmit again, this
 * time as an owned item. Init has to come before Open, because what is worn is read through the
 * wardrobe.
 */
#include "ui/wardrobe/SkinPage.h"

#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/CharacterTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollRect.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(SkinPage, "Zarn.Vorn.Wardrobe.SkinPage");

void SkinPage::Open() {
  GetObject().SetActive(true);
  // The list is built once and kept for later openings. If it came out empty, the next opening
  // searches again.
  if (m_Looks.empty()) {
    const auto part = Part() == net::EquipmentPart::UpperHead ? net::EquipmentSubType::UpperHead
                                                              : net::EquipmentSubType::UpperBody;
    m_Looks = SkinLook::FindAll(
        part, net::CharacterGender(data::UserCache()->CurrentCharacterFullData()->Data->Gender));
  }
  Refresh();
}

void SkinPage::Refresh() {
  if (!IsOpen()) return;
  // Cleared before ShowClass, so that a page with nothing to select keeps no old text or button.
  m_Current.reset();
  for (const auto& text : {m_Title, m_Description}) SetText(text, "");
  SetShown(m_Submit, false);
  ShowClass();
}

void SkinPage::Dress(net::UserAppearance& look) const {
  if (IsOpen() && m_Current) PutOn(look, *m_Current);
}

void SkinPage::OnSubmit() {
  if (!m_Current) return;
  // 0 means that the player does not own the look, which leads on to its recipe. Without a recipe
  // nothing happens.
  if (const int32_t uid = UidOf(*m_Current)) {
    OnEquipSkin(uid, m_Wardrobe->ClassId);
  } else if (const auto recipe = RecipeOf(*m_Current)) {
    OnCraft(*recipe, NameOf(*m_Current), m_Current->Row->AssetPath);
  }
}

void SkinPage::CraftCompleted(int32_t alchemyId) {
  // The owned items must already include the new one. With a uid of 0, OnSubmit would ask to craft
  // it a second time.
  if (!IsOpen() || !m_Current || UidOf(*m_Current) == 0) return;
  const auto recipe = RecipeOf(*m_Current);
  if (!recipe || recipe->Id != alchemyId) return;
  OnCrafted(*m_Current);
  OnSubmit();
}

int32_t SkinPage::UidOf(const SkinLook& look) const {
  const auto item = look.FindIn(Owned());
  return item ? item->Id : 0;
}

bool SkinPage::IsWorn(const SkinLook& look) const {
  const economy::SlotRef worn = economy::HallInventory::WornBy(m_Wardrobe->Owned.SkinLoadoutDict,
                                                               Part(), m_Wardrobe->ClassId);
  // UID 0 is an empty slot. Without this test it would equal the 0 that UidOf returns for a look
  // that is not owned, and that look would seem to be worn.
  return worn && worn->UID != 0 && worn->UID == UidOf(look);
}

std::optional<economy::Recipe> SkinPage::RecipeOf(const SkinLook& look) {
  return economy::FindRecipe(data::MaterialType::ObjectColor, look.Row->Id);
}

void SkinPage::Choose(const SkinLook& look) {
  m_Current = look;
  const bool isOwned = UidOf(look) != 0;
  SetShown(m_Submit, isOwned ? !IsWorn(look) : bool(RecipeOf(look)));
  SetText(m_SubmitText, data::LocalizeSystem::Get(isOwned ? "EQUIP" : "CRAFT"));
}

void SkinPage::ScrollTo(int place, int count) const {
  if (m_ScrollView && count > 0) {
    // Position 1 is the top. Entry 3 of 12 gives 0.75, and the last one, 11, gives about 0.08.
    m_ScrollView->SetVerticalPosition(1 - float(place) / float(count));
  }
}

}  // namespace ui

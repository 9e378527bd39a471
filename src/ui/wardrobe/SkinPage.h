#pragma once

#include <optional>
#include <string>

#include "economy/inventory/Recipes.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/wardrobe/SkinLook.h"
#include "ui/wardrobe/Wardrobe.h"

namespace engine {
class Button;
class Label;
class ScrollRect;
}  // namespace engine

namespace ui {

// Base of the fitting room's pages for hair styles and uniforms. The character tries on the
// selected one. The button sets it for the class, or crafts it if the player does not own it.
class SkinPage : public engine::Component {
 public:
  engine::Callback<> OnChosen;
  engine::Callback<int32_t, int32_t> OnEquipSkin;  // ids of the owned item and of the class
  // Gets the name of the look and the path of its icon.
  engine::Callback<const economy::Recipe&, const std::string&, const std::string&> OnCraft;
  engine::Callback<const SkinLook&> OnCrafted;

  // Keeps a reference to the wardrobe.
  void Init(Wardrobe& wardrobe) { m_Wardrobe = &wardrobe; }
  void Open();
  void Close() { GetObject().SetActive(false); }
  bool IsOpen() const { return GetObject().IsActive(); }
  // Updates the page if it is open, and selects what the class wears.
  void Refresh();
  // If the page is open, changes `look` to the present selection.
  void Dress(net::UserAppearance& look) const;
  // Call it when something was crafted. If it is the selected look, the class puts it on.
  void CraftCompleted(int32_t alchemyId);
  void OnSubmit();

  FIELDS(m_Title, m_Description, m_Submit, m_SubmitText, m_ScrollView)
  OPERATIONS(&SkinPage::OnSubmit)

 protected:
  virtual net::EquipmentPart Part() const = 0;
  virtual const economy::Items& Owned() const = 0;
  virtual void ShowClass() = 0;
  virtual void PutOn(net::UserAppearance& appearance, const SkinLook& look) const = 0;
  virtual std::string NameOf(const SkinLook& look) const = 0;

  const std::vector<SkinLook>& Looks() const { return m_Looks; }
  // The id of the first item that the player owns; 0 if there is none.
  int32_t UidOf(const SkinLook& look) const;
  bool IsWorn(const SkinLook& look) const;
  static std::optional<economy::Recipe> RecipeOf(const SkinLook& look);
  void Choose(const SkinLook& look);
  // Scrolls to an entry of the list. The first one is at the top.
  void ScrollTo(int place, int count) const;

  Wardrobe* m_Wardrobe = nullptr;
  std::optional<SkinLook> m_Current;
  engine::Ref<engine::Label> m_Title;
  engine::Ref<engine::Label> m_Description;
  engine::Ref<engine::Button> m_Submit;

 private:
  std::vector<SkinLook> m_Looks;  // everything that the player's gender can wear
  engine::Ref<engine::Label> m_SubmitText;
  engine::Ref<engine::ScrollRect> m_ScrollView;
};

}  // namespace ui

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

// What the fitting room's pages of hair styles and uniforms share. The player tries on what is
// chosen; the button keeps it for the class, or crafts what the player lacks.
class SkinPage : public engine::Component {
 public:
  engine::Callback<> OnChosen;
  engine::Callback<int32_t, int32_t> OnEquipSkin;  // the owned item and the class
  // With the look's name and the path of its icon.
  engine::Callback<const economy::Recipe&, const std::string&, const std::string&> OnCraft;
  engine::Callback<const SkinLook&, const std::string&> OnCrafted;  // with its name

  // The wardrobe must outlive the page.
  void Init(Wardrobe& wardrobe) { m_Wardrobe = &wardrobe; }
  void Open();
  void Close() { GetObject().SetActive(false); }
  bool IsOpen() const { return GetObject().IsActive(); }
  // Draws an open page anew, with what the class wears chosen.
  void Refresh();
  // Puts the choice of an open page over the look of the class.
  void Dress(net::UserAppearance& look) const;
  // The chosen look now belongs to the player, who puts it on.
  void CraftCompleted();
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
  // Of the first one that the player owns; 0 where there is none.
  int32_t UidOf(const SkinLook& look) const;
  bool IsWorn(const SkinLook& look) const;
  static std::optional<economy::Recipe> RecipeOf(const SkinLook& look);
  void Choose(const SkinLook& look);
  // Scrolls to a place among so many, the first at the top.
  void ScrollTo(int place, int count) const;

  Wardrobe* m_Wardrobe = nullptr;
  std::optional<SkinLook> m_Current;
  engine::Ref<engine::Label> m_Title;
  engine::Ref<engine::Label> m_Description;
  engine::Ref<engine::Button> m_Submit;

 private:
  std::vector<SkinLook> m_Looks;  // all that the player's gender can wear
  engine::Ref<engine::Label> m_SubmitText;
  engine::Ref<engine::ScrollRect> m_ScrollView;
};

}  // namespace ui

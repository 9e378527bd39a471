#pragma once

#include "ui/wardrobe/SkinPage.h"

namespace engine {
class Image;
}

namespace ui {

class CellList;

// A look on the uniform page.
class UniformItem : public engine::Component {
 public:
  engine::Ref<engine::Object> Select;
  engine::Ref<engine::Object> Check;  // visible if the class wears it
  engine::Callback<> OnPress;

  void SetDisplay(const SkinLook& look, bool isUnlocked, bool isOnSale);
  void Press() { OnPress(); }

  FIELDS(Select, Check, m_Title, m_Icon, m_Lock, m_NotOnSell, m_StasusColorArray, m_IconColorArray)
  OPERATIONS(&UniformItem::Press)

 private:
  engine::Ref<engine::Label> m_Title;
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Object> m_Lock;
  engine::Ref<engine::Object> m_NotOnSell;
  std::vector<engine::Color> m_StasusColorArray;  // locked, unlocked
  std::vector<engine::Color> m_IconColorArray;
  engine::Shared<data::ObjectColor> m_Row;  // row of the picture that is being loaded
};

// The fitting room's page for uniforms. It shows those of the selected class in all colours.
class VornUniform : public SkinPage {
 public:
  FIELDS(BASE(SkinPage), m_Uniforms, m_ClassIcon, m_ClassTitle, m_PleaseUnlockBar)

 private:
  net::EquipmentPart Part() const override { return net::EquipmentPart::UpperBody; }
  const economy::Items& Owned() const override { return m_Wardrobe->Owned.UniformList; }
  void ShowClass() override;
  void PutOn(net::UserAppearance& appearance, const SkinLook& look) const override;
  std::string NameOf(const SkinLook& look) const override;

  void ChangeTitle();
  // Starts with the simplest one.
  std::vector<SkinLook> LooksOfClass() const;
  void OnSelectUniform(const SkinLook& look);
  void ShowUniforms();

  engine::Ref<CellList> m_Uniforms;
  engine::Ref<engine::Image> m_ClassIcon;
  engine::Ref<engine::Label> m_ClassTitle;
  engine::Ref<engine::Object> m_PleaseUnlockBar;
};

}  // namespace ui

#pragma once

#include "ui/wardrobe/SkinPage.h"

namespace engine {
class Image;
}

namespace ui {

class CellList;

// A colour on the hair page.
class HairColorItem : public engine::Component {
 public:
  engine::Ref<engine::Image> Icon;
  engine::Ref<engine::Object> Select;
  engine::Callback<> OnPress;

  void Press() { OnPress(); }

  FIELDS(Icon, Select)
  OPERATIONS(&HairColorItem::Press)
};

// A hair style on the hair page, in the selected colour.
class HairStyleItem : public engine::Component {
 public:
  engine::Ref<engine::Object> Select;
  engine::Callback<> OnPress;

  void SetDisplay(const SkinLook& look, bool isUnlocked);
  void Press() { OnPress(); }

  FIELDS(Select, m_Icon, m_Lock, m_LockColor)
  OPERATIONS(&HairStyleItem::Press)

 private:
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Object> m_Lock;
  engine::Color m_LockColor = engine::Color::White;
  engine::Shared<data::ObjectColor> m_Row;  // row of the picture that is being loaded
};

// The fitting room's page for hair: a row of colours, and the styles that exist in the selected
// one.
class VornHairStyle : public SkinPage {
 public:
  FIELDS(BASE(SkinPage), m_Colors, m_HairStyles)

 private:
  net::EquipmentPart Part() const override { return net::EquipmentPart::UpperHead; }
  const economy::Items& Owned() const override { return m_Wardrobe->Owned.HairstyleList; }
  void ShowClass() override;
  void PutOn(net::UserAppearance& appearance, const SkinLook& look) const override;
  std::string NameOf(const SkinLook& look) const override;

  void OnSelectColor(int32_t colorId);
  void OnSelectHair(const SkinLook& look);
  void ShowStyles();

  engine::Ref<CellList> m_Colors;
  engine::Ref<CellList> m_HairStyles;
  int32_t m_ColorId = 0;
};

}  // namespace ui

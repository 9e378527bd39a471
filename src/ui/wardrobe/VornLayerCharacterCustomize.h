#pragma once

#include <optional>
#include <vector>

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/wardrobe/Wardrobe.h"

namespace engine {
class Toggle;
}

namespace ui {

class VornAppearance;
class VornCard;
class VornHairStyle;
class VornUniform;

// The button of one class that can be dressed.
class ClassMenuToggle : public engine::Component {
 public:
  int32_t ClassId = 0;
  engine::Ref<engine::Toggle> Toggle;
  engine::Ref<engine::Object> CurrentClass;  // visible if the player appears in this class
  FIELDS(ClassId, Toggle, CurrentClass)
};

// The fitting room, where the player dresses each class. The avatar in the hall shows the present
// selection. When the room closes, it gets its saved look back. The owner moves the camera.
class VornLayerCharacterCustomize : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnCloseButton;
  engine::Callback<> OnGuideButton;
  engine::Callback<int32_t> OnSelectLoadout;  // the player wants to appear in this class

  // Call it once. Keeps references to both.
  void Init(economy::HallInventory& owned, economy::ClassLooks& looks);
  VornAppearance& Appearance() const { return *m_Appearance; }
  VornUniform& Uniform() const { return *m_Uniform; }
  VornHairStyle& HairStyle() const { return *m_HairStyle; }
  VornCard& Card() const { return *m_Card; }
  int32_t CurrentClassId() const { return m_Wardrobe ? m_Wardrobe->ClassId : 0; }

  void DialogShow() override;
  void DialogHide() override;
  // Call it when the player's items have been loaded again. Takes off what was only tried on.
  void LoadUserData();
  // Call it when the lobby has changed what a class wears.
  void OnLoadoutChanged(int32_t classId);
  // Call it when the avatar was dressed according to the lobby.
  void OnDressed();

  void OnClassMenuToggle(int32_t classId);
  void OnMyLoadoutToggle(bool isOn);
  void OpenAppearance(bool isOn);
  void OpenUniform(bool isOn);
  void OpenHairStyle(bool isOn);
  void OpenCard(bool isOn);
  void PressClose() { OnCloseButton(); }
  void PressGuide() { OnGuideButton(); }

  FIELDS(BASE(ZarnBaseDialog), m_Appearance, m_Uniform, m_HairStyle, m_Card, MyLoadoutToggle,
         UniformToggle, ClassMenuToggles)
  OPERATIONS(&VornLayerCharacterCustomize::OnClassMenuToggle,
             &VornLayerCharacterCustomize::OnMyLoadoutToggle,
             &VornLayerCharacterCustomize::OpenAppearance,
             &VornLayerCharacterCustomize::OpenUniform, &VornLayerCharacterCustomize::OpenHairStyle,
             &VornLayerCharacterCustomize::OpenCard, &VornLayerCharacterCustomize::PressClose,
             &VornLayerCharacterCustomize::PressGuide)

 private:
  template <class Page>
  void OpenPage(Page& page);
  void CloseAll();
  // Marks the class in which the player appears.
  void CheckCurrentClass();
  // Dresses the avatar in the present selection.
  void Redress();
  void DressIn(const engine::Shared<net::UserAppearance>& look);
  // Turns the avatar to the side where this is worn.
  void ShowPart(net::EquipmentSubType part);

  engine::Ref<VornAppearance> m_Appearance;
  engine::Ref<VornUniform> m_Uniform;
  engine::Ref<VornHairStyle> m_HairStyle;
  engine::Ref<VornCard> m_Card;
  engine::Ref<engine::Toggle> MyLoadoutToggle;
  engine::Ref<engine::Toggle> UniformToggle;
  std::vector<engine::Ref<ClassMenuToggle>> ClassMenuToggles;
  std::optional<Wardrobe> m_Wardrobe;
  engine::Shared<net::UserAppearance> m_Shown;  // present look of the avatar
  float m_Turn = 0;                             // of the avatar, in degrees
};

}  // namespace ui

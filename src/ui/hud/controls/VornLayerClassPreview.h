#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/appearance/ClassType.h"

namespace data {
struct Equipment;
}  // namespace data

namespace engine {
class Object;
}  // namespace engine

namespace ui {

class InteractivePureButton;
class PreviewClassButton;

// Lets the player choose a class before the match. It sends the change to the battle server. In an
// offline game it only calls back.
class VornLayerClassPreview : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnClickGuide;  // if it is not set, there is no guide button

  // Each sub-class is represented by its weapon with the lowest rarity.
  void Initialise(const std::vector<int32_t>& weaponList);
  // Gets the index of the chosen weapon in that list.
  void SetChangeCallback(engine::Callback<int> callback) { m_ChangeCallback = std::move(callback); }
  void SetShowHeader(bool isShow);

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override { ShowSelectedPreviewButton(); }

  FIELDS(BASE(ZarnBaseDialog), m_PreviewHeader, m_PreviewHint, m_PreviewClassButtonContainer,
         m_PreviewClassButtonTemplate, m_ClassOrderList, m_QuestionButton)

 private:
  struct OfferedClass {
    int32_t ClassId = 0;
    std::vector<engine::Shared<data::Equipment>> Weapons;  // one for each sub-class
  };

  std::vector<OfferedClass> LoadPreviewClassEquipments() const;
  void AddButton(const OfferedClass& offered);
  void Choose(int32_t weaponId, engine::Ref<PreviewClassButton> button);
  void OnButtonPressed();
  void ShowSelectedPreviewButton();

  engine::Ref<engine::Object> m_PreviewHeader;
  engine::Ref<engine::Object> m_PreviewHint;  // explains how to choose
  engine::Ref<engine::Object> m_PreviewClassButtonContainer;
  engine::Ref<engine::Object> m_PreviewClassButtonTemplate;
  std::vector<net::ClassType> m_ClassOrderList;
  engine::Ref<InteractivePureButton> m_QuestionButton;

  std::vector<int32_t> m_WeaponList;
  std::vector<engine::Ref<PreviewClassButton>> m_PreviewClassButtonList;
  engine::Ref<PreviewClassButton> m_SelectedPreviewButton;
  engine::Callback<int> m_ChangeCallback;
  // Then sub-classes may appear in the place of the hint and the guide button.
  bool m_IsPressed = false;
};

}  // namespace ui

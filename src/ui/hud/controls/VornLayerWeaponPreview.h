#pragma once

#include <utility>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/inventory/ItemEnums.h"

namespace data {
class VornActorItemObject;
}  // namespace data

namespace engine {
class Button;
class Image;
class Label;
class Object;
class RectTransform;
class ScrollRect;
}  // namespace engine

namespace ui {

class InteractiveClickButton;

// A weapon in the practice room's list.
class WeaponPreviewObject : public engine::Component {
 public:
  engine::Ref<engine::Button> Button;
  engine::Ref<engine::Image> WeaponSprite;
  engine::Ref<engine::Image> WeaponFrame;
  engine::Ref<engine::Label> WeaponName;
  engine::Ref<engine::Object> Selected;  // frame around the present weapon
  FIELDS(Button, WeaponSprite, WeaponFrame, WeaponName, Selected)

  void Initialise(const data::VornActorItemObject& weapon, net::ItemRarity rarity,
                  engine::Callback<> callback);
  void OnUpdate() override;

 private:
  int32_t m_WeaponId = 0;
};

// The practice room's list of weapons, which slides in and out.
class VornLayerWeaponPreview : public framework::ZarnBaseDialog {
 public:
  void Initialise(const std::vector<engine::Shared<data::VornActorItemObject>>& weaponList);
  // Gets the index of the tapped weapon, unless the character has it already.
  void SetChangeCallback(engine::Callback<int> callback) { m_ChangeCallback = std::move(callback); }
  void OnTogglePreview(engine::Vector2) { m_IsShow = !m_IsShow; }

  void OnCreate() override;
  void OnUpdate() override;

  FIELDS(BASE(ZarnBaseDialog), ToggleButton, WeaponPreviewTemplate, Container, Content,
         m_ScrollRect, ContainerShowPosition, ContainerHidePosition, Speed)

 private:
  engine::Ref<InteractiveClickButton> ToggleButton;
  engine::Ref<engine::Object> WeaponPreviewTemplate;
  engine::Ref<engine::RectTransform> Container;
  engine::Ref<engine::Object> Content;
  engine::Ref<engine::ScrollRect> m_ScrollRect;
  engine::Vector2 ContainerShowPosition;
  engine::Vector2 ContainerHidePosition;
  float Speed = 300;  // units per second

  bool m_IsShow = true;
  engine::Callback<int> m_ChangeCallback;
};

}  // namespace ui

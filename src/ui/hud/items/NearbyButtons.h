#pragma once

#include <functional>

#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace battle::client {
class VornSpawnObject;
}  // namespace battle::client

namespace engine {
class Button;
}  // namespace engine

namespace ui {

// A screen with one button for something on the map that is within reach. It is disabled while the
// server would refuse the player's character.
class NearbyButton : public framework::ZarnBaseDialog {
 public:
  using Action = std::function<void(battle::client::VornSpawnObject&)>;

  // Sets the action of the button, and replaces the previous one. The button does nothing once the
  // object no longer exists.
  void SetOnOpen(battle::client::VornSpawnObject& thing, Action action);
  // Whether the player stands nearer to this object than to the one that the button opens.
  bool IsNearer(const battle::client::VornSpawnObject& thing) const;
  void Open();

  void OnCreate() override;
  void OnUpdate() override;

  FIELDS(BASE(ZarnBaseDialog))
  OPERATIONS(&NearbyButton::Open)

 private:
  engine::Ref<battle::client::VornSpawnObject> m_Thing;
  Action m_Action;
  engine::Ref<engine::Button> m_Button;
};

// Opens a box.
class VornLayerSearchItem : public NearbyButton {};

// Opens a shop.
class VornLayerShopButton : public NearbyButton {};

}  // namespace ui

#pragma once

#include <functional>

#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace battle::client {
class VornSpawnObject;
}  // namespace battle::client

namespace ui {

// A screen with one button, for a thing on the map that is within reach.
class NearbyButton : public framework::ZarnBaseDialog {
 public:
  using Action = std::function<void(battle::client::VornSpawnObject&)>;

  // Replaces what the button did before. It does nothing once the thing is gone.
  void SetOnOpen(battle::client::VornSpawnObject& thing, Action action);
  void Open();

  FIELDS(BASE(ZarnBaseDialog))
  OPERATIONS(&NearbyButton::Open)

 private:
  engine::Ref<battle::client::VornSpawnObject> m_Thing;
  Action m_Action;
};

// Opens a box.
class VornLayerSearchItem : public NearbyButton {};

// Opens a shop.
class VornLayerShopButton : public NearbyButton {};

}  // namespace ui

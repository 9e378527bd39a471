#pragma once

#include <utility>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"

namespace engine {
class Button;
}  // namespace engine

namespace ui {

// A plain button whose click goes to one callback.
class InteractivePureButton : public engine::Component {
 public:
  engine::Callback<> m_OnPointerClick;

  void SetOnPointerUp(engine::Callback<> callback) { m_OnPointerClick = std::move(callback); }
  // Also removes every other click listener of the button.
  void UnsetCallback();

  // False, and not to be changed, where the object has no button.
  bool Interactable() const;
  void SetInteractable(bool isInteractable);
  // Whether its image takes touches.
  void Active(bool isActive);

  void OnCreate() override;
  void OnDestroy() override { UnsetCallback(); }

 private:
  // Looked up at each use, for owners set a button up before it is first shown.
  engine::Ref<engine::Button> EngineButton() const;
};

}  // namespace ui

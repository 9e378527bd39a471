#pragma once

#include <utility>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"

namespace engine {
class Button;
}  // namespace engine

namespace ui {

// A simple button with one callback.
class InteractivePureButton : public engine::Component {
 public:
  engine::Callback<> m_OnPointerClick;

  void SetOnPointerUp(engine::Callback<> callback) { m_OnPointerClick = std::move(callback); }
  // Also removes all other click handlers of the button.
  void UnsetCallback();

  // If the object has no button, this is false and cannot be changed.
  bool Interactable() const;
  void SetInteractable(bool isInteractable);
  // Sets whether its image takes touches.
  void Active(bool isActive);

  void OnCreate() override;
  void OnDestroy() override { UnsetCallback(); }

 private:
  // Searched for at each use, because owners set up a button before it is first shown.
  engine::Ref<engine::Button> EngineButton() const;
};

}  // namespace ui

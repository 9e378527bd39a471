#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"

namespace engine {
struct PointerEvent;
}  // namespace engine

namespace ui {

// Reports when a lifted item enters its element, leaves it or is dropped there.
class UIDropEventListener : public engine::Component {
 public:
  engine::Callback<> m_OnPointerEnterCallback;
  engine::Callback<> m_OnPointerExitCallback;

  void SetOnDropCallback(engine::Callback<> callback, bool isOneShot);
  // Removes only the drop callback.
  void Clear() { m_OndropCallback = nullptr; }

  void OnDrop(engine::PointerEvent&) override;
  void OnPointerEnter(engine::PointerEvent&) override;
  void OnPointerExit(engine::PointerEvent&) override;

 private:
  engine::Callback<> m_OndropCallback;
  bool m_ClearOnTrigger = false;
};

}  // namespace ui

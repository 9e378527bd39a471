#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
struct PointerEvent;
}  // namespace engine

namespace ui {

// An area for drops that changes its colour while a finger is over it.
class ItemDropHandle : public engine::Component {
 public:
  engine::Callback<int> DropCallback;  // the argument is always 0

  void SetActive(bool isActive);

  void OnDrop(engine::PointerEvent& event) override;
  void OnPointerEnter(engine::PointerEvent&) override;
  void OnPointerExit(engine::PointerEvent&) override;

  FIELDS(m_Image, m_EnterColor, m_ExitColor)

 private:
  engine::Ref<engine::Image> m_Image;
  engine::Color m_EnterColor = engine::Color::White;
  engine::Color m_ExitColor = engine::Color::White;
};

}  // namespace ui

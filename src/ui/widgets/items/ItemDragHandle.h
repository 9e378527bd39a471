#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Label;
class Object;
class Sprite;
}  // namespace engine

namespace ui {

// The picture of an item that follows the finger during a drag.
class ItemDragHandle : public engine::Component {
 public:
  engine::Ref<engine::Object>
      DropItemMessage;  // optional; warns the player that dropping here discards the item

  // Points are pixels of the screen.
  void Setup(const engine::Shared<engine::Sprite>& sprite, engine::Vector2 point);
  void Setup(const std::string& name, const std::string& description,
             const engine::Shared<engine::Sprite>& sprite, engine::Vector2 point);
  void MoveTo(engine::Vector2 point);
  void SetActive(bool isActive);

  FIELDS(m_Image, m_InformationIcon, m_InformationName, m_InformationDescription, DropItemMessage)

 private:
  engine::Ref<engine::Image> m_Image;
  engine::Ref<engine::Image> m_InformationIcon;
  engine::Ref<engine::Label> m_InformationName;
  engine::Ref<engine::Label> m_InformationDescription;
};

}  // namespace ui

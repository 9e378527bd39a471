#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace ui {

// The line from a skill to another one that requires it.
class SkillTreeConnectedLine : public engine::Component {
 public:
  // Dashed lines are alternatives, of which only one is needed.
  void Init(int32_t parentSkillId, engine::Vector2 parent, engine::Vector2 child, bool isDash);
  void SetAvailable(bool isAvailable);
  int32_t ParentSkillId() const { return m_ParentSkillId; }

  FIELDS(m_Image, LineSprite)

 private:
  engine::Ref<engine::Image> m_Image;
  std::vector<engine::Shared<engine::Sprite>> LineSprite;  // solid, dashed
  int32_t m_ParentSkillId = 0;
};

}  // namespace ui

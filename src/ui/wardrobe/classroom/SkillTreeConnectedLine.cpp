/*
 * Lays an image between two skills: centered halfway, turned along the way and shortened at both
 * ends. Init also picks the solid or dashed look, while SetAvailable changes only the opacity.
 */
#include "ui/wardrobe/classroom/SkillTreeConnectedLine.h"

#include <cmath>

#include "engine/math/Mathf.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

namespace ui {

using engine::Image;

namespace {
constexpr float RoomForNodes = 105;  // keeps the line clear of the icons
constexpr float UnlitAlpha = 0.5F;
}  // namespace

REGISTER_CLASS(SkillTreeConnectedLine, "Zarn.Vorn.Layer.Classroom.SkillTreeConnectedLine");

void SkillTreeConnectedLine::Init(int32_t parentSkillId, engine::Vector2 parent,
                                  engine::Vector2 child, bool isDash) {
  m_ParentSkillId = parentSkillId;
  const engine::Vector2 way = parent - child;
  engine::RectTransform& rect = engine::RectOf(GetObject());
  rect.SetAnchoredPosition((parent + child) * 0.5F);
  // The skills must be more than 105 apart, or no positive height is left.
  rect.SetHeight(way.Length() - RoomForNodes);
  // The line extends along its height, hence the extra 90 degrees. Parent (0, 0) and child (0,
  // -200) give a way of (0, 200), a center at (0, -100), a height of 95 and an angle of 90 + 90 =
  // 180.
  const float angle = std::atan2(way.y, way.x) * engine::Rad2Deg + 90;
  GetObject().SetLocalRotation(engine::Quaternion::Euler(0, 0, angle));
  m_Image->Sprite = LineSprite[isDash ? 1 : 0];
  m_Image->Mode = isDash ? Image::Drawing::Tiled : Image::Drawing::Simple;
}

void SkillTreeConnectedLine::SetAvailable(bool isAvailable) {
  m_Image->Color = {1, 1, 1, isAvailable ? 1 : UnlitAlpha};
}

}  // namespace ui

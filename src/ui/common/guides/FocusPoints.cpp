#include "ui/common/guides/FocusPoints.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/RectTransform.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {

using engine::Vector2;

REGISTER_CLASS(BaseFocusPoint, "Zarn.Vorn.Layer.BaseFocusPoint");
REGISTER_CLASS(ArrowFocus, "Zarn.Vorn.Layer.ArrowFocus");
REGISTER_CLASS(ToolTipsDialogBox, "Zarn.Vorn.Layer.ToolTipsDialogBox");

namespace {

// One entry per TypeArrowPoint: the direction from the target to the arrow, and the arrow's
// rotation in degrees.
constexpr struct Side {
  float X, Y, Turn;
} Sides[] = {{0, 0, 0}, {0, -1, 180}, {0, 1, 0}, {1, 0, -90}, {-1, 0, 90}};

Vector2 Away(TypeArrowPoint arrowPoint, Vector2 distance) {
  const Side& side = Sides[int(arrowPoint)];
  return {side.X * distance.x, side.Y * distance.y};
}

}  // namespace

FocusTarget::FocusTarget(const engine::RectTransform& element) {
  const engine::Vector3 position = element.GetObject().Position();
  const Vector2 size = element.Size();
  Position = {position.x, position.y};
  Offset = {size.x * (0.5f - element.Pivot().x), size.y * (0.5f - element.Pivot().y)};
  DistanceSize = size * 0.5f;
  Element = &element.GetObject();
}

void FocusTarget::Place(engine::RectTransform& element) const {
  element.GetObject().SetPosition({Position.x, Position.y, 0});
  element.SetAnchoredPosition(element.AnchoredPosition() + Offset);
}

void BaseFocusPoint::Close(bool isDestroy) {
  GetObject().SetActive(false);
  if (isDestroy) GetObject().Destroy();
}

void BaseFocusPoint::OnUpdate() {
  const auto scale = float(1 + 0.08 * std::sin(engine::Time::UnscaledNow() * 7));
  GetObject().Child(0)->SetLocalScale({scale, scale, 1});
}

engine::RectTransform& ArrowFocus::GetArrowRect() const {
  return *m_ArrowRect;
}

void ArrowFocus::SetArrow(TypeArrowPoint arrowPoint, Vector2 distance) {
  SetShown(m_ArrowRect, arrowPoint != TypeArrowPoint::None);
  m_ArrowRect->GetObject().SetLocalEulerAngles({0, 0, Sides[int(arrowPoint)].Turn});
  m_ArrowRect->SetAnchoredPosition(Away(arrowPoint, distance));
}

void ToolTipsDialogBox::PointAt(TypeArrowPoint arrowPoint, const FocusTarget& target) {
  m_Element = target.Element;
  SetShown(m_BoxRect, true);
  const Vector2 arrow = m_ArrowFocus->GetArrowRect().Size();
  const Vector2 edge = Vector2(0.5f, 0.5f) - Away(arrowPoint, {0.5f, 0.5f});
  m_BoxRect->SetPivot(edge);
  m_BoxRect->SetAnchoredPosition(Away(arrowPoint, target.DistanceSize + arrow));
  engine::RectOf(m_ArrowFocus->GetObject()).SetAnchors(edge, edge);
  m_ArrowFocus->SetArrow(arrowPoint, arrow * -1.0f);
  target.Place(engine::RectOf(GetObject()));
}

void ToolTipsDialogBox::OnUpdate() {
  if (m_Element) SetShown(m_BoxRect, m_Element->IsActiveInScene());
}

void ToolTipsDialogBox::Show() {
  m_ButtonArea->SetOnPointerUp([this] { Close(); });
  SetShown(m_ButtonArea, Interactable);
  BaseDialogBox::Show();
}

void ToolTipsDialogBox::Close(bool isDestroy) {
  ClearContent();
  if (isDestroy) GetObject().Destroy();
  BaseDialogBox::Close();
}

}  // namespace ui

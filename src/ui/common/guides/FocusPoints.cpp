/*
 * Keeps highlight frames, arrows and tooltips at a target. PointAt stores the target, and Follow
 * places the pointer again in every late update, using the middle and half size from FocusTarget.
 * Arrows and tooltips take their side of the target from the same table, so its entries must keep
 * the order of TypeArrowPoint.
 */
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

// For example, Top with a distance of 30, 20 gives 0, -20, which is below the target. None always
// gives 0, 0.
Vector2 Away(TypeArrowPoint arrowPoint, Vector2 distance) {
  const Side& side = Sides[int(arrowPoint)];
  return {side.X * distance.x, side.Y * distance.y};
}

}  // namespace

bool FocusTarget::IsVisible() const {
  return m_Point ||
         (m_Element && m_Element->GetObject().IsActiveInScene() && m_Element->Size().y > 0);
}

void FocusTarget::Place(engine::RectTransform& pointer) const {
  if (m_Element) {
    const auto corners = m_Element->WorldCorners();
    // Corners 0 and 2 lie opposite each other, so half their sum is the middle.
    pointer.GetObject().SetPosition((corners[0] + corners[2]) * 0.5f);
  } else if (m_Point) {
    // With both anchors on the point and no offset, the pointer keeps its relative place when its
    // parent changes size.
    pointer.SetAnchors(*m_Point, *m_Point);
    pointer.SetAnchoredPosition({});
  }
}

Vector2 FocusTarget::HalfSize(const engine::RectTransform& pointer) const {
  if (!m_Element) return {};
  const auto corners = m_Element->WorldCorners();
  // World units are divided by the scale of the parent: a width of 200 at scale 2 gives 200 / (2 *
  // 2) = 50. The x scale serves for both axes.
  return (corners[2] - corners[0]).XY() / (2 * pointer.GetObject().Parent()->LossyScale().x);
}

void BaseFocusPoint::PointAt(const FocusTarget& target) {
  m_Target = target;
  Follow();
}

void BaseFocusPoint::Follow() {
  m_Target.Place(engine::RectOf(GetObject()));
}

void BaseFocusPoint::Close(bool isDestroy) {
  GetObject().SetActive(false);
  if (isDestroy) GetObject().Destroy();
}

void BaseFocusPoint::OnUpdate() {
  // The scale swings between 0.92 and 1.08 about once in 0.9 seconds. Unscaled time keeps it going
  // while the game time stands still.
  const auto scale = float(1 + 0.08 * std::sin(engine::Time::UnscaledNow() * 7));
  GetObject().Child(0)->SetLocalScale({scale, scale, 1});
}

engine::RectTransform& ArrowFocus::GetArrowRect() const {
  return *m_ArrowRect;
}

void ArrowFocus::SetArrow(TypeArrowPoint arrowPoint, Vector2 distance) {
  m_ArrowPoint = arrowPoint;
  SetShown(m_ArrowRect, arrowPoint != TypeArrowPoint::None);
  m_ArrowRect->GetObject().SetLocalEulerAngles({0, 0, Sides[int(arrowPoint)].Turn});
  // This distance lasts only without a target; otherwise Follow replaces it with the half size of
  // the target.
  m_ArrowRect->SetAnchoredPosition(Away(arrowPoint, distance));
  Follow();
}

void ArrowFocus::Follow() {
  // An arrow without its own target, as in a tooltip, stays where SetArrow has put it.
  if (!m_Target) return;
  BaseFocusPoint::Follow();
  m_ArrowRect->SetAnchoredPosition(
      Away(m_ArrowPoint, m_Target.HalfSize(engine::RectOf(GetObject()))));
}

void ToolTipsDialogBox::PointAt(TypeArrowPoint arrowPoint, const FocusTarget& target) {
  m_Target = target;
  m_ArrowPoint = arrowPoint;
  const Vector2 arrow = m_ArrowFocus->GetArrowRect().Size();
  // The middle of the box edge that faces the target. Top gives 0.5, 1, the upper edge, and Right
  // gives 1, 0.5.
  const Vector2 edge = Vector2(0.5f, 0.5f) - Away(arrowPoint, {0.5f, 0.5f});
  m_BoxRect->SetPivot(edge);
  engine::RectOf(m_ArrowFocus->GetObject()).SetAnchors(edge, edge);
  // The negative size turns the direction round, so the arrow stands outside the box, on the side
  // of the target.
  m_ArrowFocus->SetArrow(arrowPoint, arrow * -1.0f);
  Follow();
}

void ToolTipsDialogBox::OnLateUpdate() {
  // Without a target, Follow would hide the box.
  if (m_Target) Follow();
}

void ToolTipsDialogBox::Follow() {
  // Only the inner box is hidden, so that this component keeps running and can show it again.
  SetShown(m_BoxRect, m_Target.IsVisible());
  engine::RectTransform& rect = engine::RectOf(GetObject());
  m_Target.Place(rect);
  // Leaves room for the arrow: with Top, a half height of 20 and an arrow height of 10, the box is
  // 30 below the middle.
  m_BoxRect->SetAnchoredPosition(
      Away(m_ArrowPoint, m_Target.HalfSize(rect) + m_ArrowFocus->GetArrowRect().Size()));
}

void ToolTipsDialogBox::Show() {
  // A tap takes the same way as the delay in BaseDialogBox::Show: Close without an argument only
  // calls CallbackCloseAuto, which must then call Close(bool).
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

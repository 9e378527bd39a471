#pragma once

#include <optional>

#include "engine/math/Vector2.h"
#include "engine/reflect/Enum.h"
#include "engine/ui/RectTransform.h"
#include "ui/common/guides/DialogBoxes.h"

namespace ui {

// The direction of an arrow. Top points up, to a target above the arrow.
ENUM(TypeArrowPoint, int32_t, None, Top, Bottom, Left, Right);

// The target of an arrow or a frame: an element of any screen, or a point of the display.
class FocusTarget {
 public:
  FocusTarget() = default;
  FocusTarget(engine::RectTransform& element) : m_Element(&element) {}
  // From 0,0 at the lower left to 1,1.
  FocusTarget(engine::Vector2 point) : m_Point(point) {}

  // Whether there is a target. The element may be gone.
  explicit operator bool() const { return m_Element || m_Point; }
  // False while the element is hidden or has no height, as a list without entries.
  bool IsVisible() const;
  // Moves the pivot of a pointer to the middle of the target.
  void Place(engine::RectTransform& pointer) const;
  // The distance from the middle to the edges, in units of the pointer's parent.
  engine::Vector2 HalfSize(const engine::RectTransform& pointer) const;

 private:
  engine::Ref<engine::RectTransform> m_Element;
  std::optional<engine::Vector2> m_Point;
};

// A highlight frame, and the base class of arrows. It stays at its target, also when that moves or
// the display changes its size. Its first child pulses to attract attention.
class BaseFocusPoint : public engine::Component {
 public:
  void PointAt(const FocusTarget& target);
  void Show() { GetObject().SetActive(true); }
  void Close(bool isDestroy);
  void OnUpdate() override;
  void OnLateUpdate() override { Follow(); }

 protected:
  virtual void Follow();

  FocusTarget m_Target;
};

// An arrow at some distance from its object. Without rotation, its picture points down.
class ArrowFocus : public BaseFocusPoint {
 public:
  engine::RectTransform& GetArrowRect() const;
  void SetArrow(TypeArrowPoint arrowPoint, engine::Vector2 distance = {});

  FIELDS(m_ArrowRect)

 private:
  void Follow() override;

  TypeArrowPoint m_ArrowPoint = {};
  engine::Ref<engine::RectTransform> m_ArrowRect;
};

// A text next to a target, with an arrow towards it. It is hidden together with the target.
class ToolTipsDialogBox : public BaseDialogBox {
 public:
  bool Interactable = false;  // can be closed with a tap
  // If set, it is called after the time or a tap, and must close the box.
  engine::Callback<> CallbackCloseAuto;

  void PointAt(TypeArrowPoint arrowPoint, const FocusTarget& target);
  void Show() override;
  void Close() override { CallbackCloseAuto.Take()(); }
  void Close(bool isDestroy);
  void OnLateUpdate() override;

  FIELDS(BASE(BaseDialogBox), m_BoxRect, m_ArrowFocus, m_ButtonArea)

 private:
  void Follow();

  FocusTarget m_Target;
  TypeArrowPoint m_ArrowPoint = {};
  engine::Ref<engine::RectTransform> m_BoxRect;
  engine::Ref<ArrowFocus> m_ArrowFocus;
  engine::Ref<InteractivePureButton> m_ButtonArea;
};

}  // namespace ui

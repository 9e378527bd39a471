#pragma once

#include "engine/math/Vector2.h"
#include "engine/reflect/Enum.h"
#include "ui/common/guides/DialogBoxes.h"

namespace engine {
class RectTransform;
}

namespace ui {

// The direction of an arrow. Top points up, to a target above the arrow.
ENUM(TypeArrowPoint, int32_t, None, Top, Bottom, Left, Right);

// The target of an arrow or a frame: an element of any screen, or a position.
struct FocusTarget {
  engine::Vector2 Position;      // in pixels
  engine::Vector2 Offset;        // from the position to the middle, in units
  engine::Vector2 DistanceSize;  // from the middle to the edges, in units
  engine::Ref<engine::Object> Element;

  FocusTarget(engine::Vector2 position, engine::Vector2 offset = {}, engine::Vector2 distance = {})
      : Position(position), Offset(offset), DistanceSize(distance) {}
  FocusTarget(const engine::RectTransform& element);
  // Moves the pivot of the element to the middle of the target.
  void Place(engine::RectTransform& element) const;
};

// A highlight frame, and the base class of arrows. Its first child pulses to attract attention.
class BaseFocusPoint : public engine::Component {
 public:
  void Show() { GetObject().SetActive(true); }
  void Close(bool isDestroy);
  void OnUpdate() override;
};

// An arrow at some distance from its object. Without rotation, its picture points down.
class ArrowFocus : public BaseFocusPoint {
 public:
  engine::RectTransform& GetArrowRect() const;
  void SetArrow(TypeArrowPoint arrowPoint, engine::Vector2 distance = {});

  FIELDS(m_ArrowRect)

 private:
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
  void OnUpdate() override;

  FIELDS(BASE(BaseDialogBox), m_BoxRect, m_ArrowFocus, m_ButtonArea)

 private:
  engine::Ref<engine::Object> m_Element;
  engine::Ref<engine::RectTransform> m_BoxRect;
  engine::Ref<ArrowFocus> m_ArrowFocus;
  engine::Ref<InteractivePureButton> m_ButtonArea;
};

}  // namespace ui

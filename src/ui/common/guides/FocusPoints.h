#pragma once

#include "engine/math/Vector2.h"
#include "engine/reflect/Enum.h"
#include "ui/common/guides/DialogBoxes.h"

namespace engine {
class RectTransform;
}

namespace ui {

// Where an arrow points: Top points up at a target above it.
ENUM(TypeArrowPoint, int32_t, None, Top, Bottom, Left, Right);

// What is pointed at: an element of any screen, or a place.
struct FocusTarget {
  engine::Vector2 Position;      // in pixels
  engine::Vector2 Offset;        // from there to the middle, in units
  engine::Vector2 DistanceSize;  // from the middle to the edges, in units
  engine::Ref<engine::Object> Element;

  FocusTarget(engine::Vector2 position, engine::Vector2 offset = {}, engine::Vector2 distance = {})
      : Position(position), Offset(offset), DistanceSize(distance) {}
  FocusTarget(const engine::RectTransform& element);
  // Puts the element's pivot on the middle.
  void Place(engine::RectTransform& element) const;
};

// A highlight frame, and the base of arrows. Its first child beats to catch the eye.
class BaseFocusPoint : public engine::Component {
 public:
  void Show() { GetObject().SetActive(true); }
  void Close(bool isDestroy);
  void OnUpdate() override;
};

// An arrow at some distance from its object. Its picture points down when it is not turned.
class ArrowFocus : public BaseFocusPoint {
 public:
  engine::RectTransform& GetArrowRect() const;
  void SetArrow(TypeArrowPoint arrowPoint, engine::Vector2 distance = {});

  FIELDS(m_ArrowRect)

 private:
  engine::Ref<engine::RectTransform> m_ArrowRect;
};

// A text beside a target, with an arrow on the edge that faces it. It is hidden with its element.
class ToolTipsDialogBox : public BaseDialogBox {
 public:
  bool Interactable = false;  // a tap closes it
  // Closes the box when its time is up or it is tapped, in place of the box itself.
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

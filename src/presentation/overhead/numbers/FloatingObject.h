#pragma once

#include "engine/graphics/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

namespace presentation {

// An object on the overlay that follows a point of the world for some time. It deactivates itself
// at the end, and can then be reused.
class FloatingObject : public engine::Component {
 public:
  void Initialise(engine::Ref<engine::Camera> camera, engine::Ref<engine::RectTransform> overlay);
  void RepositionUI();

  void OnLateUpdate() override { RepositionUI(); }

 protected:
  void SetAlpha(float alpha) { m_Group->Alpha = alpha; }

  engine::Vector3 m_CurrentPosition;

 private:
  engine::Ref<engine::Camera> m_MainCamera;
  engine::Ref<engine::RectTransform> m_TargetCanvas;
  engine::Ref<engine::RectTransform> m_Canvas;
  engine::Ref<engine::CanvasGroup> m_Group;
};

}  // namespace presentation

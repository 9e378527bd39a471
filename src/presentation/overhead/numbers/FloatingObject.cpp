/*
 * Keeps an overlay object on its world point by projecting that point again whenever it is
 * repositioned.
 */
#include "presentation/overhead/numbers/FloatingObject.h"

#include "presentation/overhead/OverlayPosition.h"

namespace presentation {

void FloatingObject::Initialise(engine::Ref<engine::Camera> camera,
                                engine::Ref<engine::RectTransform> overlay) {
  m_MainCamera = camera;
  m_TargetCanvas = overlay;
  // The camera and overlay are replaced at each reuse, but the object's own components are looked
  // up only once.
  if (m_Canvas) return;
  m_Canvas = &engine::RectOf(GetObject());
  m_Group = GetObject().GetOrAddComponent<engine::CanvasGroup>();
}

void FloatingObject::RepositionUI() {
  if (!m_MainCamera) m_MainCamera = engine::Camera::Main();
  if (!m_MainCamera || !m_TargetCanvas) return;
  m_Canvas->SetAnchoredPosition(OverlayPosition(*m_MainCamera, m_CurrentPosition, *m_TargetCanvas));
}

}  // namespace presentation

/*
 * Finds the renderer once, then sets its texture offset on each update.
 */
#include "presentation/actors/uv/ScrollTex.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(ScrollTex, "Zarn.Vorn.Actor.ScrollTex");

void ScrollTex::OnCreate() {
  m_Renderer = GetObject().GetComponent<engine::Renderer>();
}

void ScrollTex::OnUpdate() {
  const double now = engine::Time::Now();
  // Computed from the time itself, so the frame rate does not matter: 0.9 gives 9 after 10
  // seconds.
  m_Renderer->OwnMaterial()->TextureOffset = {float(now * scrollX), float(now * scrollY)};
}

}  // namespace presentation

/*
 * Stores the world rotation at creation and writes it back in each late update, which undoes what
 * the parent's turning did to it.
 */
#include "presentation/movers/FixRotation.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(FixRotation, "Zarn.Vorn.Actor.FixRotation");

void FixRotation::OnCreate() {
  m_Rotation = GetObject().Rotation();
}

void FixRotation::OnLateUpdate() {
  GetObject().SetRotation(m_Rotation);
}

}  // namespace presentation

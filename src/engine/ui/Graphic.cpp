/*
 * Keeps a graphic's triangles until its look changes.
 */
#include "engine/ui/Graphic.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/RectTransform.h"

namespace engine {

REGISTER_CLASS(Graphic, "Engine.Graphic");

RectTransform& Graphic::GetRectTransform() const {
  return RectOf(GetObject());
}

const GraphicMesh& Graphic::GetMesh(float pixelsPerUnit) {
  const Rect rect = GetRectTransform().GetRect();
  Look look;
  look.Add(rect).Add(pixelsPerUnit);
  // Derived classes must add everything that their Draw depends on, or GetMesh keeps returning the
  // old triangles after a change.
  AddLook(look);
  if (look.Value() == m_DrawnLook) return m_Mesh;
  m_DrawnLook = look.Value();
  m_Mesh.Clear();
  Draw(m_Mesh, rect, pixelsPerUnit);
  return m_Mesh;
}

void Graphic::AddLook(Look& look) const {
  look.Add(Color);
}

}  // namespace engine

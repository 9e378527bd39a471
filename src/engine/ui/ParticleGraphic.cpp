/*
 * Copies the particles of the ParticleSystem on the same object into the mesh of the canvas, with
 * four corners and two triangles for each particle shape. Without such a system nothing is drawn.
 */
#include "engine/ui/ParticleGraphic.h"

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(ParticleGraphic, "Engine.ParticleGraphic");

void ParticleGraphic::AddLook(Look& look) const {
  Graphic::AddLook(look);
  const Ref<ParticleSystem> system = GetObject().GetComponent<ParticleSystem>();
  if (!system) return;
  system->KeepFromCameras();  // also where the canvas shows nothing of it
  // The frame number makes the look differ in every frame while there are particles.
  if (system->Count() > 0) look.Add(Time::Frame());
}

void ParticleGraphic::Draw(GraphicMesh& mesh, const Rect& /*rect*/, float /*pixelsPerUnit*/) {
  const Ref<ParticleSystem> system = GetObject().GetComponent<ParticleSystem>();
  if (!system) return;
  m_Corners.clear();
  system->DrawInCanvas(m_Corners);
  if (m_Corners.empty()) return;
  mesh.Use(system->ShownPicture(), system->IsAdditive);
  // Reads four corners at a time, so their number must be a multiple of four. Both triangles share
  // the diagonal from corner 0 to corner 2.
  for (std::size_t i = 0; i < m_Corners.size(); i += 4) {
    uint32_t corners[4];
    for (std::size_t k = 0; k < 4; ++k) {
      const FlatVertex& corner = m_Corners[i + k];
      corners[k] = mesh.AddVertex(corner.Position.XY(), corner.Color, corner.Uv);
    }
    mesh.AddTriangle(corners[0], corners[1], corners[2]);
    mesh.AddTriangle(corners[0], corners[2], corners[3]);
  }
}

}  // namespace engine

/*
 * Shows an expression by rewriting the texture coordinates of a range of vertices. OnStart must
 * run first, because it gives the renderer its own mesh and reads the file that ChangeFace works
 * from. GetMeshuvValues goes the other way and logs the coordinates of the mesh.
 */
#include "presentation/actors/uv/FaceTransition.h"

#include <stdexcept>

#include "engine/content/Json.h"
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_RECORD(FaceTransition::FacesData);
REGISTER_RECORD(FaceTransition::FaceCollection);
REGISTER_CLASS(FaceTransition, "Zarn.Vorn.Actor.FaceTransition");

void FaceTransition::OnStart() {
  // The mesh is copied, because other actors share the original.
  faceSkinnedRenderer->SharedMesh = faceSkinnedRenderer->SharedMesh.Clone();
  const std::string path = engine::StreamingFolder() + "/male-FaceData.json";
  const std::optional<std::string> text = engine::ReadWholeFile(path);
  if (!text) throw std::runtime_error("there is no " + path);
  engine::ReadJson(*text, faceCollection);
}

void FaceTransition::ChangeFace(int32_t id) {
  const std::vector<float>& offset = faceCollection.face_data.at(std::size_t(id)).offset;
  const auto first = std::size_t(faceCollection.uv_ids.at(0));
  const auto last = std::size_t(faceCollection.uv_ids.at(1));
  engine::Mesh& mesh = *faceSkinnedRenderer->SharedMesh;
  std::vector<engine::Vector2> uvs = mesh.Uvs;
  // The last vertex is included: with uv_ids 10 and 13, vertices 10 to 13 take uv_values 0 to 3. A
  // smaller mesh ends the loop early.
  for (std::size_t i = first; i <= last && i < uvs.size(); ++i) {
    // The sum starts from the value in the file, not from the mesh, so offsets do not add up over
    // several calls.
    uvs[i] = faceCollection.uv_values.at(i - first).ToVector2() +
             engine::Vector2(offset.at(0), offset.at(1));
  }
  mesh.Uvs = std::move(uvs);
  mesh.Changed();
}

void FaceTransition::GetMeshuvValues() const {
  constexpr std::size_t most = 160;
  const std::vector<engine::Vector2>& uvs = faceSkinnedRenderer->SharedMesh->Uvs;
  std::string text = "uv param = ";
  // Stops after 160 coordinates, even if the mesh has more.
  for (std::size_t i = 0; i < uvs.size() && i < most; ++i) {
    text += (i > 0 ? "," : "") + engine::WriteJson(CustomVector2{uvs[i].x, uvs[i].y});
  }
  engine::LogMessage(text);
}

}  // namespace presentation

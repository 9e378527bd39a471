/*
 * Reads and creates files that map skins to the vertices of a mesh. The constructor parses the
 * file, and DrawUV combines its base coordinates with the offset and texture of one skin.
 * FileMapper::Of takes such base coordinates from a mesh.
 */
#include "presentation/actors/uv/UVCustomMapper.h"

#include "engine/content/Json.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_RECORD(CustomVector2);
REGISTER_RECORD(FileMapper::MapperData);
REGISTER_RECORD(FileMapper);

FileMapper FileMapper::Of(const engine::Mesh& mesh, int32_t startIndex, int32_t endIndex) {
  FileMapper file{.uv_id = {startIndex, endIndex}};
  // The end is excluded: 4 and 6 give vertices 4 and 5.
  for (int32_t i = startIndex; i < endIndex; ++i) {
    const engine::Vector2 uv = mesh.Uvs.at(std::size_t(i));
    file.uv_position.push_back({uv.x, uv.y});
  }
  return file;
}

UVCustomMapper::UVCustomMapper(engine::Ref<engine::MeshRenderer> meshRenderer,
                               std::string_view mapperFile,
                               std::vector<engine::Shared<engine::Texture>> textureList)
    : m_MeshRenderer(meshRenderer), m_TexturesList(std::move(textureList)) {
  engine::ReadJson(mapperFile, m_File);
}

void UVCustomMapper::DrawUV(int32_t mapperID) {
  const FileMapper::MapperData skin = m_File.mapper_data[mapperID];
  const auto& texture = m_TexturesList.at(std::size_t(skin.spriteID));
  engine::Mesh& mesh = *m_MeshRenderer->OwnMesh();
  std::vector<engine::Vector2> uvs = mesh.Uvs;
  const int32_t first = m_File.uv_id.at(0);
  for (int32_t i = first; i < m_File.uv_id.at(1); ++i) {
    // Base coordinates come from the file, so switching skins does not add up offsets.
    uvs.at(std::size_t(i)) =
        m_File.uv_position.at(std::size_t(i - first)).ToVector2() + skin.uv_Offset.ToVector2();
  }
  // The renderer changes only from here on, because the lookups above can throw.
  m_MeshRenderer->OwnMaterial()->MainTexture = texture;
  mesh.Uvs = std::move(uvs);
  mesh.Changed();
}

}  // namespace presentation

#pragma once

#include <string_view>
#include <vector>

#include "engine/graphics/MeshRenderer.h"
#include "engine/reflect/Dict.h"
#include "presentation/actors/uv/CustomVector2.h"

namespace presentation {

// A file that describes how one mesh shows several skins.
struct FileMapper {
  struct MapperData {
    int32_t spriteID = 0;  // index in the list of textures
    CustomVector2 uv_Offset;
    FIELDS(spriteID, uv_Offset)
  };
  std::vector<int32_t> uv_id;  // first vertex, and the one after the last
  std::vector<CustomVector2> uv_position;
  engine::Dict<int32_t, MapperData> mapper_data = engine::Dict<int32_t, MapperData>::New();
  FIELDS(uv_id, uv_position, mapper_data)

  // Creates the start of such a file for some vertices of a mesh. Throws if the mesh has too few.
  static FileMapper Of(const engine::Mesh& mesh, int32_t startIndex, int32_t endIndex);
};

// Applies a skin from a mapper file to a renderer's own copy of its mesh.
class UVCustomMapper {
 public:
  UVCustomMapper(engine::Ref<engine::MeshRenderer> meshRenderer, std::string_view mapperFile,
                 std::vector<engine::Shared<engine::Texture>> textureList);

  // Throws if the file is incomplete; nothing changes then.
  void DrawUV(int32_t mapperID);

 private:
  engine::Ref<engine::MeshRenderer> m_MeshRenderer;
  FileMapper m_File;
  std::vector<engine::Shared<engine::Texture>> m_TexturesList;
};

}  // namespace presentation

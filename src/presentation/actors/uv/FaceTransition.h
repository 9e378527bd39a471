#pragma once

#include <string>
#include <vector>

#include "engine/graphics/SkinnedMeshRenderer.h"
#include "presentation/actors/uv/CustomVector2.h"

namespace presentation {

// Changes the expression of a face by moving its texture coordinates. A file in the streaming
// folder describes the expressions.
class FaceTransition : public engine::Component {
 public:
  struct FacesData {
    int32_t ID = 0;
    std::string Name;
    std::vector<int32_t> sourceSize;
    std::vector<float> offset;
    FIELDS(ID, Name, sourceSize, offset)
  };
  struct FaceCollection {
    std::vector<int32_t> uv_ids;  // first and last vertex of the face
    std::vector<CustomVector2> uv_values;
    std::vector<FacesData> face_data;
    FIELDS(uv_ids, uv_values, face_data)
  };

  engine::Ref<engine::SkinnedMeshRenderer> faceSkinnedRenderer;
  FIELDS(faceSkinnedRenderer)

  // The id is the position in the file. Throws if the file is incomplete; nothing changes then.
  void ChangeFace(int32_t id);
  // Logs the present coordinates, which can be copied to such a file.
  void GetMeshuvValues() const;

  void OnStart() override;

 private:
  FaceCollection faceCollection;
};

}  // namespace presentation

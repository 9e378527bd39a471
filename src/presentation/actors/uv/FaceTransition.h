#pragma once

#include <string>
#include <vector>

#include "engine/graphics/SkinnedMeshRenderer.h"
#include "presentation/actors/uv/CustomVector2.h"

namespace presentation {

// Changes a face's expression by moving its texture coordinates, as a file in the streaming folder
// describes them.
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
    std::vector<int32_t> uv_ids;  // the first and the last vertex of the face
    std::vector<CustomVector2> uv_values;
    std::vector<FacesData> face_data;
    FIELDS(uv_ids, uv_values, face_data)
  };

  engine::Ref<engine::SkinnedMeshRenderer> faceSkinnedRenderer;
  FIELDS(faceSkinnedRenderer)

  // By its position in the file. Throws, and changes nothing, where the file lacks what is needed.
  void ChangeFace(int32_t id);
  // Logs the first coordinates, to be put into such a file.
  void GetMeshuvValues() const;

  void OnStart() override;

 private:
  FaceCollection faceCollection;
};

}  // namespace presentation

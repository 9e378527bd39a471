#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/Material.h"

namespace presentation {

// A tool for developers that shows the navigation mesh over the map, coloured by area.
class NavMeshCameraRender : public engine::Component {
 public:
  engine::Shared<engine::Material> Material;  // Without one, nothing is shown.
  engine::Color walkableColor{0, 0, 1, 1};
  engine::Color nonWalkableColor{1, 0, 0, 1};
  engine::Color unknownColor{0.5f, 0.5f, 0.5f, 1};

  void OnCreate() override;
  void OnDestroy() override;

  FIELDS(Material, walkableColor, nonWalkableColor, unknownColor)

 private:
  engine::Ref<engine::Object> m_Overlay;
};

}  // namespace presentation

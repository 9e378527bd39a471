#pragma once

#include <optional>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Worker.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "presentation/map/fog/FogField.h"

namespace engine {
class Renderer;
}

namespace presentation {

ENUM(viewType, int32_t, simple, advance);

struct viewerObj {
  engine::Ref<engine::Object> tr;
  engine::Vector3 pos;  // Where the viewer was when it last entered a cell.
  float radius = 0;
};

// Runs a scene's fog of war: after a viewer has entered another cell, a worker thread calculates
// what all viewers see, and the fog plane fades to the result.
class Map : public engine::Component {
 public:
  viewType viewtype = viewType::simple;
  engine::Ref<engine::Renderer> fogPlaneRender;  // On a plane that is 10 units wide.
  float blendSpeed = 1;                          // The share of the fade per second.
  float updateFreq = 1;                          // The least seconds between two calculations.

  // Returns the scene's fog, or none.
  static engine::Ref<Map> inst();
  // Adds the viewer, or takes over its new position.
  void addToViewList(const viewerObj& viewer);
  void removeFromVieList(const engine::Object& character);
  void forceUpdate() { needUpdate = true; }
  // Calculates on this thread and shows the result without a fade.
  void renderNow();

  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

  FIELDS(viewtype, fogPlaneRender, blendSpeed, updateFreq)

 private:
  using Cells = std::optional<std::vector<FogField::Cell>>;  // Empty if nobody sees anything.

  // The calculation owns copies of all that it reads, so nothing needs a lock.
  std::function<Cells()> PrepareCalculation();
  void Show(Cells cells, float blend);
  void SetBlend(float blend);

  std::vector<viewerObj> viewList;
  bool needUpdate = false;
  float blendTime = 1;
  float m_SecondsToWait = 0;
  engine::Task<Cells> m_Calculation;
};

}  // namespace presentation

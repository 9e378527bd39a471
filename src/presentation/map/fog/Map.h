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
  engine::Vector3 pos;  // position of the viewer when it last entered a cell
  float radius = 0;
};

// Runs the fog of war of a scene. When a viewer has entered another cell, a worker thread
// calculates what all viewers see. The fog then fades to the result.
class Map : public engine::Component {
 public:
  viewType viewtype = viewType::simple;
  engine::Ref<engine::Renderer> fogPlaneRender;  // on a plane that is 10 units wide
  float blendSpeed = 1;                          // share of the fade per second
  float updateFreq = 1;  // shortest time between two calculations, in seconds

  // Returns the scene's fog, or none.
  static engine::Ref<Map> inst();
  // Adds the viewer or updates its position.
  void addToViewList(const viewerObj& viewer);
  void removeFromVieList(const engine::Object& character);
  void forceUpdate() { needUpdate = true; }
  // Calculates on the main thread, and shows the result without fading.
  void renderNow();

  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

  FIELDS(viewtype, fogPlaneRender, blendSpeed, updateFreq)

 private:
  using Cells = std::optional<std::vector<FogField::Cell>>;  // empty if nothing is visible

  // The returned function has copies of everything that it reads, so it needs no lock.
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

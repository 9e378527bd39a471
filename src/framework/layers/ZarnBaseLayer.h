#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Camera;
class Canvas;
}  // namespace engine

namespace framework {

// The settings of a layer, as written in its scene.
struct ZarnLayerInfo {
  std::string LayerType;  // The layer's scene path; filled in if the scene omits it.
  std::vector<engine::Ref<engine::Camera>> PriorityCam;  // the most important first
  std::vector<engine::Ref<engine::Object>> LayerChild;
  engine::Ref<engine::Canvas> Canvas;

  FIELDS(LayerType, PriorityCam, LayerChild, Canvas)
};

// Base of the scene controllers. Each one controls one phase of the program, from the time when its
// scene is loaded until the next one takes over. ZarnLayerSystem runs it.
class ZarnBaseLayer : public engine::Component {
 public:
  ZarnLayerInfo m_LayerInfo;
  std::vector<engine::Ref<engine::Object>> m_Instances;  // Destroyed with the layer.

  const ZarnLayerInfo& LayerInfo() const { return m_LayerInfo; }
  const std::string& LayerType() const { return m_LayerInfo.LayerType; }
  // These return none if there is no camera with that index or name.
  engine::Ref<engine::Camera> GetCamera(int index) const;
  engine::Ref<engine::Camera> GetCamera(std::string_view name) const;

  // The start-up and the shut-down of the layer. The next step waits until they have ended.
  virtual engine::Routine Initialize();
  virtual engine::Routine Shutdown();
  virtual void LayerEnable() { GetObject().SetActive(true); }
  virtual void LayerDisable() { GetObject().SetActive(false); }
  // Handles the back key; returns whether it was used.
  virtual bool EscapeLayer() { return false; }

  // Overrides call the base as well.
  void OnCreate() override;
  void OnDestroy() override;

  FIELDS(m_LayerInfo)
};

}  // namespace framework

#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/core/ZarnBaseSystem.h"
#include "framework/layers/ZarnBaseLayer.h"

namespace framework {

class ZarnBaseResourceAccess;

// The first layer of each role.
class ZarnLayerConfig : public ZarnBaseConfig {
 public:
  std::string StartLayerClient;
  std::string StartLayerClientLocal;
  std::string StartLayerServer;
  FIELDS(BASE(ZarnBaseConfig), StartLayerClient, StartLayerClientLocal, StartLayerServer)
};

// Shows one layer at a time. The path of its scene identifies a layer:
//   layers->Change("Scene/Controller/CommunityHall/VornControllerCommunityHall", false, true);
// The new scene is loaded while the old layer is still running. If a second change is requested
// during the first, the layer of the first one is ended, whether or not it has started.
class ZarnLayerSystem : public ZarnBaseSystem {
 public:
  // Receives the new layer once it is initialised, or none if its scene is missing and the current
  // layer stays. It is not called if a later change has superseded this one.
  using LayerCallback = std::function<void(engine::Ref<ZarnBaseLayer>)>;

  // With isSave, ChangeToPrevLayer can return to the current layer.
  void Change(std::string layerType, bool isBundle, bool isSave, LayerCallback callback = nullptr);
  void ChangeToPrevLayer(bool isBundle);
  std::string GetPrevLayer() const;  // empty if none is remembered
  // Changes back to the start layer.
  void DelayChange();

  const std::string& StartLayer() const { return m_startLayer; }
  engine::Ref<engine::Object> GetAttachNode() const { return m_Parent; }
  engine::Ref<ZarnBaseLayer> GetLastLayer() const { return m_LayerCurrent; }
  // The full class name of the present layer, not its path. Empty if there is none.
  std::string GetLastLayerType() const;

  virtual engine::Routine LoadAsset(bool isBundle, std::string type,
                                    std::function<void(engine::Ref<engine::Object>)> output);
  // Loads the layer's scene and tells the callback whether that succeeded.
  virtual engine::Routine LoadSceneAsset(std::string type, std::function<void(bool)> output);
  virtual engine::Routine LayerChange(std::string layerType, bool isBundle, bool isSave,
                                      LayerCallback callback);
  void ClearMemory();

  void Init(engine::Shared<ZarnBaseConfig> config) override;
  // Offers the back key to the screens first and then to the layer.
  void OnLateUpdate() override;

 protected:
  // Initialises the service without opening the start layer.
  void Prepare(const engine::Shared<ZarnLayerConfig>& config);

  engine::Ref<engine::Object> m_Parent;
  std::string m_startLayer;
  std::vector<std::string> m_FlowLayers;  // The remembered paths, the newest last.
  engine::Ref<ZarnBaseLayer> m_LayerCurrent;
  bool m_HasChanged = false;  // Whether the last change started its layer successfully.
  engine::Ref<ZarnBaseResourceAccess> m_Loader;

 private:
  engine::Routine LayerDrop(engine::Ref<ZarnBaseLayer> dropLayer);

  bool m_IsSwapping = false;  // a new layer is taking the place of the old one
};

}  // namespace framework

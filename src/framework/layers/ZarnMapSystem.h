#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Scene.h"
#include "framework/core/ZarnBaseSystem.h"
#include "framework/layers/ZarnIMap.h"

namespace framework {

// A request to load a map, with its callback.
class ZarnMapInfo {
 public:
  virtual ~ZarnMapInfo() = default;

  std::string mapBundle;
  std::string mapName;
  bool isBundle = false;
  bool isAsync = false;
  engine::SceneMode mapMode = engine::SceneMode::Single;
  engine::Callback<engine::Ref<ZarnIMap>> cbFunc;

  // Fill the request for a field map or for a city's lobby; false if there is none.
  virtual bool SetField(uint32_t fieldId) = 0;
  virtual bool SetLobby(const std::string& cityName) = 0;
};

// Base of the map service. It forwards requests to load a map's scene, and then finds the map in
// it.
class ZarnMapSystem : public ZarnBaseSystem {
 public:
  // Returns false if the request cannot be carried out.
  bool LoadScene(engine::Shared<ZarnMapInfo> mapInfo);
  // The game's map service overrides these loaders.
  virtual void LoadScene(std::string mapName, engine::SceneMode mode,
                         std::function<void()> cbFunc) {}
  virtual void LoadSceneAsync(std::string mapName, engine::SceneMode mode,
                              std::function<void()> cbFunc) {}
  virtual void LoadSceneBundle(std::string bundleName, std::string mapName, engine::SceneMode mode,
                               std::function<void()> cbFunc) {}
  // Restarts the active scene at normal speed.
  void ReloadScene();

  engine::Ref<ZarnIMap> CurrentMap() const { return m_CurrentMap; }

  void Init(engine::Shared<ZarnBaseConfig> config) override;
  void Shutdown() override;
  void SysRelease() override;

 protected:
  virtual void OnSceneLoaded(engine::Scene& newScene, engine::SceneMode mode);
  virtual void OnSceneUnloaded(const engine::Scene& scene) {}
  virtual void OnSceneActiveChanged(engine::Scene* oldScene, engine::Scene& newScene) {}

 private:
  engine::Shared<ZarnMapInfo> m_MapInfo;
  engine::Ref<ZarnIMap> m_CurrentMap;
};

}  // namespace framework

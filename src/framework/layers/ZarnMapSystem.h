#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Scene.h"
#include "framework/core/ZarnBaseSystem.h"
#include "framework/layers/ZarnIMap.h"

namespace framework {

// What map to load, and who wants to have it.
class ZarnMapInfo {
 public:
  virtual ~ZarnMapInfo() = default;

  std::string mapBundle;
  std::string mapName;
  bool isBundle = false;
  bool isAsync = false;
  engine::SceneMode mapMode = engine::SceneMode::Single;
  engine::Callback<engine::Ref<ZarnIMap>> cbFunc;

  // Fill the request for a field map or for a city's lobby; false where there is none.
  virtual bool SetField(uint32_t fieldId) = 0;
  virtual bool SetLobby(const std::string& cityName) = 0;
};

// Base of the map service: passes on requests for map scenes and finds the map in what was loaded.
class ZarnMapSystem : public ZarnBaseSystem {
 public:
  // False where the request cannot be carried out.
  bool LoadScene(engine::Shared<ZarnMapInfo> mapInfo);
  // The loaders, for the game's service to supply.
  virtual void LoadScene(std::string mapName, engine::SceneMode mode,
                         std::function<void()> cbFunc) {}
  virtual void LoadSceneAsync(std::string mapName, engine::SceneMode mode,
                              std::function<void()> cbFunc) {}
  virtual void LoadSceneBundle(std::string bundleName, std::string mapName, engine::SceneMode mode,
                               std::function<void()> cbFunc) {}
  // Starts the active scene anew, at normal speed.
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

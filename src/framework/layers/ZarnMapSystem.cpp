#include "framework/layers/ZarnMapSystem.h"

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"

namespace framework {

using engine::Scenes;

REGISTER_CLASS(ZarnMapSystem, "Zarn.Core.Map.ZarnMapSystem");

void ZarnMapSystem::Init(engine::Shared<ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "ZarnMapSystem";
  Scenes& scenes = Scenes::Current();
  scenes.Loaded.Add(this, &ZarnMapSystem::OnSceneLoaded);
  scenes.Unloaded.Add(this, &ZarnMapSystem::OnSceneUnloaded);
  scenes.ActiveChanged.Add(this, &ZarnMapSystem::OnSceneActiveChanged);
}

void ZarnMapSystem::Shutdown() {
  Scenes& scenes = Scenes::Current();
  scenes.Loaded.RemoveAll(this);
  scenes.Unloaded.RemoveAll(this);
  scenes.ActiveChanged.RemoveAll(this);
  ZarnBaseSystem::Shutdown();
}

void ZarnMapSystem::SysRelease() {
  ZarnBaseSystem::SysRelease();
  m_MapInfo = nullptr;
  m_CurrentMap = nullptr;
}

bool ZarnMapSystem::LoadScene(engine::Shared<ZarnMapInfo> mapInfo) {
  m_MapInfo = mapInfo;
  if (!mapInfo) return false;
  if (mapInfo->isBundle) {
    if (engine::Trim(mapInfo->mapBundle).empty()) return false;
    LoadSceneBundle(mapInfo->mapBundle, mapInfo->mapName, mapInfo->mapMode, nullptr);
  } else if (mapInfo->isAsync) {
    LoadSceneAsync(mapInfo->mapName, mapInfo->mapMode, nullptr);
  } else {
    LoadScene(mapInfo->mapName, mapInfo->mapMode, nullptr);
  }
  return true;
}

void ZarnMapSystem::ReloadScene() {
  Scenes::Current().Load(Scenes::Current().Active().Name(), engine::SceneMode::Single);
  engine::Time::SetScale(1);
}

void ZarnMapSystem::OnSceneLoaded(engine::Scene& newScene, engine::SceneMode) {
  if (!m_MapInfo || !m_MapInfo->cbFunc) return;
  m_CurrentMap = nullptr;
  for (engine::Object* root : newScene.Roots()) {
    if ((m_CurrentMap = root->GetComponent<ZarnIMap>())) break;
  }
  if (!m_CurrentMap) return;  // the request waits for another scene
  const engine::Shared<ZarnMapInfo> request = std::exchange(m_MapInfo, nullptr);
  if (m_CurrentMap->ValidCheck()) request->cbFunc(m_CurrentMap);
}

}  // namespace framework

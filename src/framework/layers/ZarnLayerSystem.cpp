/*
 * Replaces one scene controller with the next, and passes the back key on. LayerChange handles one
 * swap at a time under m_IsSwapping: it loads the new scene, drops the old layer, looks up the new
 * one and awaits its Initialize. The old layer is given up only once the new scene is there, so a
 * failed load leaves it in place. m_FlowLayers holds the layers to return to, and m_HasChanged
 * tells derived classes whether the last start-up succeeded.
 */
#include "framework/layers/ZarnLayerSystem.h"

#include <malloc.h>

#include "engine/content/Assets.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/RoutineRunner.h"
#include "engine/core/Scene.h"
#include "engine/input/Input.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/LoadTemplate.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace framework {

using engine::Object;
using engine::Ref;
using engine::Routine;
using engine::Scenes;

REGISTER_CLASS(ZarnLayerConfig, "Zarn.Core.Layer.ZarnLayerConfig");
REGISTER_CLASS(ZarnLayerSystem, "Zarn.Core.Layer.ZarnLayerSystem");

namespace {

// Turns "Scene/Controller/VornControllerHall.scene" into "VornControllerHall".
std::string SceneNameOf(std::string_view layerType) {
  const std::string_view name = layerType.substr(layerType.rfind('/') + 1);
  // A name without a dot stays whole, since rfind then gives npos as the length.
  return std::string(name.substr(0, name.rfind('.')));
}

}  // namespace

void ZarnLayerSystem::Init(engine::Shared<ZarnBaseConfig> config) {
  Prepare(config.As<ZarnLayerConfig>());
  Change(m_startLayer, false, false);
}

// Does all of Init but the first change, so that a derived class can build its own parts in
// between.
void ZarnLayerSystem::Prepare(const engine::Shared<ZarnLayerConfig>& config) {
  m_Loader = ZarnFramework::GetSystem<ZarnResourceSystem>()->Loader();
  m_Parent = Object::Create("rootLayer", &GetObject());
  m_IsInit = true;
  m_SystemName = "LayerSystem";
  if (!config) return;
  if (IsServer()) {
    m_startLayer = config->StartLayerServer;
  } else {
    m_startLayer = IsLocal() ? config->StartLayerClientLocal : config->StartLayerClient;
  }
}

void ZarnLayerSystem::Change(std::string layerType, bool isBundle, bool isSave,
                             LayerCallback callback) {
  StartRoutine(LayerChange(std::move(layerType), isBundle, isSave, std::move(callback)));
}

void ZarnLayerSystem::ChangeToPrevLayer(bool isBundle) {
  if (m_FlowLayers.empty()) throw std::out_of_range("no layer is remembered");
  std::string layerType = std::move(m_FlowLayers.back());
  m_FlowLayers.pop_back();
  // Not saved, or going back would remember the layer just left. With A and B remembered and C
  // present, B is loaded and only A remains.
  Change(std::move(layerType), isBundle, false);
}

std::string ZarnLayerSystem::GetPrevLayer() const {
  return m_FlowLayers.empty() ? std::string() : m_FlowLayers.back();
}

void ZarnLayerSystem::DelayChange() {
  Change(m_startLayer, true, false);
}

std::string ZarnLayerSystem::GetLastLayerType() const {
  const ZarnBaseLayer* layer = m_LayerCurrent.Get();
  // typeid on the dereferenced pointer gives the class of the actual object, not ZarnBaseLayer.
  return layer != nullptr ? FullNameOf(typeid(*layer)) : std::string();
}

Routine ZarnLayerSystem::LayerChange(std::string layerType, bool isBundle, bool isSave,
                                     LayerCallback callback) {
  while (m_IsSwapping) co_await engine::NextFrame();
  m_IsSwapping = true;
  bool isThere = false;
  if (isBundle) {
    co_await LoadSceneAsset(layerType, [&isThere](bool hasOpened) { isThere = hasOpened; });
  } else {
    const auto scene = Scenes::Current().Load(layerType);
    co_await scene;
    isThere = !scene->HasFailed();
  }
  m_HasChanged = false;
  if (!isThere) {
    m_IsSwapping = false;
    engine::LogError("the layer " + layerType + " cannot be loaded, the present one stays");
    if (callback) callback(nullptr);
    co_return;
  }

  if (m_LayerCurrent) {
    if (isSave) m_FlowLayers.push_back(m_LayerCurrent->LayerType());
    // An exception here would end the routine with m_IsSwapping still set, and later changes would
    // wait for ever.
    engine::Guard([&] { m_LayerCurrent->LayerDisable(); });
    co_await LayerDrop(m_LayerCurrent);
  }
  // The old layer must be gone by now, or the search could return it instead of the new one.
  const Ref<ZarnBaseLayer> layer = m_LayerCurrent = engine::FindFirst<ZarnBaseLayer>();
  // Cleared before Initialize, so that a newer change can replace a layer that is still starting.
  m_IsSwapping = false;
  if (!layer) {
    engine::LogError("there is no layer in the scene " + layerType);
    co_return;
  }
  // LayerDrop and m_FlowLayers rely on this path later.
  if (layer->LayerType().empty()) layer->m_LayerInfo.LayerType = layerType;

  // The layer runs it, so that it stops if the player leaves before the layer is ready.
  const engine::RoutineHandle start = layer->StartRoutine(layer->Initialize());
  co_await start;
#ifdef __GLIBC__
  malloc_trim(0);  // without this, the process keeps all the memory that a match has needed
#endif
  // A newer change may have dropped the layer during its start; then there is nothing to hand to
  // the callback.
  if (!layer) co_return;
  m_HasChanged = !engine::RoutineRunner::ErrorOf(start);
  if (callback) callback(layer);
}

Routine ZarnLayerSystem::LayerDrop(Ref<ZarnBaseLayer> dropLayer) {
  // Both names are copied, because the layer is gone once its scene is unloaded.
  const std::string layerType = dropLayer->LayerType();
  const std::string scene = dropLayer->GetObject().GetScene()->Name();
  co_await dropLayer->Shutdown();
  const auto unload = Scenes::Current().Unload(scene);
  m_Loader->UnloadAssetBundle(engine::ToLower(layerType));
  co_await unload;
  // Only now are the old layer's assets unreferenced, so that they can be freed.
  ClearMemory();
}

Routine ZarnLayerSystem::LoadAsset(bool isBundle, std::string type,
                                   std::function<void(Ref<Object>)> output) {
  return LoadTemplate(m_Loader, isBundle, std::move(type), std::move(output));
}

Routine ZarnLayerSystem::LoadSceneAsset(std::string type, std::function<void(bool)> output) {
  return m_Loader->LoadSceneBundleAsync(type, SceneNameOf(type), true, std::move(output));
}

void ZarnLayerSystem::OnLateUpdate() {
  const engine::Input& input = engine::Input::Current();
  if (!input.WentDown(engine::Key::Back) && !input.WentDown(engine::Key::Escape)) return;
  const Ref<ZarnDialogSystem> dialogs = ZarnFramework::GetSystem<ZarnDialogSystem>();
  // Screens get the key first; the layer sees it only if none of them used it.
  if (dialogs && dialogs->EscapeDialog()) return;
  if (m_LayerCurrent) m_LayerCurrent->EscapeLayer();
}

void ZarnLayerSystem::ClearMemory() {
  engine::Assets::Current().DropUnused();
}

}  // namespace framework

/*
 * Covers layer changes with a loading screen and times them. Init builds the canvas and the
 * loading screen from the config's templates, then starts the first change, which needs both.
 * LayerChange shows the screen, leaves the swap to the base class and hides the screen again,
 * unless a newer change or the layer itself has taken charge of it. While the screen is up,
 * OnLateUpdate withholds the back key.
 */
#include "framework/layers/VornControllerSystem.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Canvas.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/layers/VornBaseController.h"

namespace framework {

using engine::Object;

REGISTER_CLASS(VornBaseController, "Zarn.Vorn.Controller.VornBaseController");
REGISTER_CLASS(VornControllerConfig, "Zarn.Vorn.Controller.VornControllerConfig");
REGISTER_CLASS(VornControllerSystem, "Zarn.Vorn.Controller.VornControllerSystem");

// The base Init is not called, because it would start the first change before the loading screen
// exists; Prepare does the rest of its work.
void VornControllerSystem::Init(engine::Shared<ZarnBaseConfig> config) {
  const engine::Shared<VornControllerConfig> settings = config.As<VornControllerConfig>();
  engine::Input::Current().IsMultiTouch = true;
  if (Settings()) Settings()->ApplyAtStart();
  Prepare(settings);
  m_Canvas = Object::Copy(&settings->Canvas->GetObject(), m_Parent)->GetComponent<engine::Canvas>();
  m_Canvas->SortingOrder = settings->SortingOrder;
  m_LoadingScreen = Object::Copy(settings->LoadingScreen, &m_Canvas->GetObject())
                        ->GetComponent<framework::LoadingScreen>();
  m_LoadingScreen->Init();
  Change(m_startLayer, false, false);
}

void VornControllerSystem::SetIsAllowAdsLoadingScreen(bool isAllowed) {
  m_LoadingScreen->IsAllowActiveAds = isAllowed;
}

engine::Routine VornControllerSystem::LayerChange(std::string layerType, bool isBundle, bool isSave,
                                                  LayerCallback callback) {
  // If a second change is requested during the first, m_Changes is 2 while the first one holds 1,
  // so the first leaves the screen to the second.
  const int change = ++m_Changes;
  m_LoadingScreen->SetIsActiveLoadingScreen(true);
  m_LoadingScreen->SetFill(0);
  m_LoadingScreen->SetText("");
  const double start = engine::Time::Now();
  // Read before the swap, which replaces m_LayerCurrent.
  const std::string from = m_LayerCurrent ? GetGAScene(m_LayerCurrent->LayerType()) : "";
  const std::string to = GetGAScene(layerType);

  co_await ZarnLayerSystem::LayerChange(layerType, isBundle, isSave, std::move(callback));

  // The time includes any wait for an earlier change and the new layer's Initialize.
  if (!from.empty() && !to.empty()) LoadMeasured(from, to, float(engine::Time::Now() - start));
  if (change != m_Changes) co_return;  // A newer change now owns the loading screen.
  // A layer that has failed to start cannot hide the loading screen itself.
  const auto controller = m_LayerCurrent.As<VornBaseController>();
  if (m_HasChanged && controller && controller->OverrideLoading()) co_return;
  m_LoadingScreen->SetIsActiveLoadingScreen(false);
}

// The back key must not reach what the loading screen covers.
void VornControllerSystem::OnLateUpdate() {
  if (!m_LoadingScreen->IsActiveLoadingScreen()) ZarnLayerSystem::OnLateUpdate();
}

std::string VornControllerSystem::GetGAScene(const std::string& type) {
  // Without a slash, rfind gives npos, and npos + 1 wraps to 0, so the whole text is compared.
  const std::string name = type.substr(type.rfind('/') + 1);
  if (name == "VornControllerCommunityHall") return "Community Hall";
  if (name == "VornControllerBattleGroundPlayerClient" ||
      name == "VornControllerBattleGroundObserverClient") {
    return "Battle Lobby";
  }
  return name == "VornControllerTutorial" ? "Tutorial" : "";
}

}  // namespace framework

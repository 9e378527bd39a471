/*
 * Switches the loading screen on and off together with its advertisement. Opening shows the
 * background, may request an advertisement and refreshes the version text. If OnResponseAds then
 * learns that an advertisement is shown, it takes the background away. Closing also closes the
 * advertisement, while progress and text are simply passed on to the widgets.
 */
#include "ui/common/LoadingScreenController.h"

#include "data/config/GameConfigModel.h"
#include "engine/graphics/Graphics.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "net/transport/VornNetworkManager.h"
#include "ui/common/VornLayerBuildVersion.h"
#include "ui/common/ads/VornAdsManager.h"

namespace ui {

REGISTER_CLASS(LoadingScreenController, "Zarn.Vorn.LoadingScreenController");

namespace {
constexpr const char* NAME_LAYER_REQUEST_ADS = "LoadingScreenController";
}

void LoadingScreenController::SetIsActiveLoadingScreen(bool isActive) {
  // UILoadingStreamer calls this with true on every update, so only a real change may go on. The
  // flag starts as true, so a first call with true requests no advertisement.
  if (m_IsActiveLoadingScreen == isActive) return;
  m_IsActiveLoadingScreen = isActive;
  engine::Graphics::Current().IsLoading = isActive;
  if (isActive) {
    SetIsActiveBackground(true);
    // Reading the permission also resets it to true, so a ban lasts for one opening. The exchange
    // stands first so that the reset happens on a server too.
    if (std::exchange(IsAllowActiveAds, true) && !framework::IsServer()) RequestAds();
    m_BuildVersion->UpdateBuildVersion();
  } else if (m_IsActiveAds) {
    VornAdsManager::I().CloseAds(NAME_LAYER_REQUEST_ADS);
  }
  GetObject().SetActive(isActive);
}

void LoadingScreenController::RequestAds() {
  if (!data::GameConfigModel::IsLoaded() || !data::GameConfigModel::I().IsEnableAds) return;
  m_IsActiveAds = true;
  VornAdsManager& ads = VornAdsManager::I();
  ads.OnResponseAds = {this, &LoadingScreenController::OnResponseAds};
  ads.RequestAds(NAME_LAYER_REQUEST_ADS, AdsPlacement::LoadingScreen, nullptr);
}

void LoadingScreenController::OnResponseAds(bool isShown, const std::string&) {
  if (!isShown) return;
  // Hides the background, because the advertisement is behind this screen.
  SetIsActiveBackground(false);
  VornAdsManager::I().SetIsActiveBlackPanel(true);
  VornAdsManager::I().TrackImpressionAds();
}

void LoadingScreenController::OnUpdate() {
  // There may be no network manager yet; the hint then stays hidden.
  const auto connections = net::VornNetworkManager::Existing();
  m_Reconnect->SetActive(connections && connections->IsReconnecting());
}

void LoadingScreenController::SetFill(float ratio) {
  m_FillSlider->SetValue(ratio);
}

void LoadingScreenController::SetText(const std::string& text) {
  m_LogText->Text = text;
}

void LoadingScreenController::SetActiveLog(bool isActive) {
  m_LogText->GetObject().SetActive(isActive);
}

}  // namespace ui

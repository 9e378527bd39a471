#pragma once

#include <string>

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/LoadingScreen.h"

namespace engine {
class Label;
class Slider;
}  // namespace engine

namespace ui {

class VornLayerBuildVersion;

// The loading screen: a progress bar and a line of text over a picture or an advertisement. It
// exists before the first layer, and covers every change of layers.
class LoadingScreenController : public framework::LoadingScreen {
 public:
  bool IsActiveLoadingScreen() const override { return m_IsActiveLoadingScreen; }
  void SetIsActiveLoadingScreen(bool isActive) override;
  bool IsActiveBackground() const { return m_Background->IsActive(); }
  void SetIsActiveBackground(bool isActive) { m_Background->SetActive(isActive); }

  void SetFill(float ratio) override;
  void SetText(const std::string& text) override;
  void SetActiveLog(bool isActive) override;

  void OnUpdate() override;

  FIELDS(m_FillSlider, m_LogText, m_Background, m_BuildVersion, m_Reconnect)

 private:
  void RequestAds();
  void OnResponseAds(bool isShown, const std::string& problem);

  engine::Ref<engine::Slider> m_FillSlider;
  engine::Ref<engine::Label> m_LogText;
  engine::Ref<engine::Object> m_Background;
  engine::Ref<VornLayerBuildVersion> m_BuildVersion;
  engine::Ref<engine::Object> m_Reconnect;  // the loading screen covers that of the layer
  bool m_IsActiveLoadingScreen = true;
  bool m_IsActiveAds = false;  // has requested an advertisement before
};

}  // namespace ui

#pragma once

#include "engine/core/Event.h"
#include "framework/layers/LoadingScreen.h"
#include "framework/layers/ZarnLayerSystem.h"

namespace framework {

class VornControllerConfig : public ZarnLayerConfig {
 public:
  engine::Ref<engine::Canvas> Canvas;  // Both are templates.
  int32_t SortingOrder = 0;
  engine::Ref<engine::Object> LoadingScreen;
  FIELDS(BASE(ZarnLayerConfig), Canvas, SortingOrder, LoadingScreen)
};

// The game's layer service: covers each change with the loading screen.
class VornControllerSystem : public ZarnLayerSystem {
 public:
  // Raised after a change between two layers that GetGAScene names, with both names and the
  // seconds.
  engine::Event<const std::string&, const std::string&, float> LoadMeasured;

  engine::Ref<framework::LoadingScreen> LoadingScreen() const { return m_LoadingScreen; }
  // False keeps the advertisement away from the loading screen the next time it is shown.
  void SetIsAllowAdsLoadingScreen(bool isAllowed);
  // Returns a layer's name in analytics, or an empty text if the layer is not measured.
  static std::string GetGAScene(const std::string& type);

  engine::Routine LayerChange(std::string layerType, bool isBundle, bool isSave,
                              LayerCallback callback) override;
  void Init(engine::Shared<ZarnBaseConfig> config) override;
  void OnLateUpdate() override;

 private:
  engine::Ref<engine::Canvas> m_Canvas;
  engine::Ref<framework::LoadingScreen> m_LoadingScreen;
  int m_Changes = 0;  // Counts the layer changes, to recognise one that has been superseded.
};

}  // namespace framework

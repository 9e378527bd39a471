#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "framework/core/ZarnSingleton.h"
#include "ui/common/ads/AdsSystem.h"

namespace engine {
class RectTransform;
}

namespace ui {

class VornLayerAds;

// Shows the game's own advertisements, one at a time, for whoever asks by a name of its own. Only
// that one can close it.
class VornAdsManager : public framework::ZarnSingleton<VornAdsManager> {
 public:
  // Whether an advertisement is there now, and else why not. Set it before asking.
  engine::Callback<bool, const std::string&> OnResponseAds;
  engine::Callback<> OnCloseAds;  // the player has closed it

  // The rectangle of the requester's that it is to cover; the loading screen's covers everything.
  void RequestAds(const std::string& layerRequest, AdsPlacement adsPlacement,
                  engine::Ref<engine::RectTransform> mockupRect);
  // Says that players see it; from then on they may close it, where its place allows that.
  void TrackImpressionAds();
  void CloseAds(const std::string& layerRequest);

  // What lies behind the pictures while they load. Nothing happens before the first advertisement.
  bool IsActiveBlackPanel() const;
  void SetIsActiveBlackPanel(bool isActive);

  void Init() override;

 private:
  void Open(engine::Ref<VornLayerAds> screen);
  // False where it lacks a rectangle to cover.
  bool TryPlace();
  engine::Routine Run();
  void Fail(const std::string& problem);
  void Forget();
  void CloseByPlayer();

  engine::Ref<VornLayerAds> m_VornLayerAds;
  AdsSystem m_AdsSystem;
  bool m_IsInitAds = false;  // the document is there

  std::string m_LayerRequest;  // empty: nobody wants any
  AdsPlacement m_AdsPlacement = AdsPlacement::FeatureBanner;
  engine::Ref<engine::RectTransform> m_MockupRect;
  bool m_IsActiveCloseButton = false;
  engine::RoutineHandle m_RunAds;
};

}  // namespace ui

#pragma once

#include <map>

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "framework/core/ZarnSingleton.h"
#include "ui/common/ads/AdsSystem.h"

namespace engine {
class RectTransform;
}

namespace ui {

class VornLayerAds;

// Shows the game's own advertisements, one at a time. Each requester has a name, and only the same
// requester can close the advertisement.
class VornAdsManager : public framework::ZarnSingleton<VornAdsManager> {
 public:
  // Gets whether the advertisement is ready, and otherwise the reason. Set it before RequestAds.
  engine::Callback<bool, const std::string&> OnResponseAds;
  engine::Callback<> OnCloseAds;  // the player has closed it

  // The advertisement covers this rectangle of the requester, and closes as soon as that is no
  // longer visible. For the loading screen, it covers everything.
  void RequestAds(const std::string& layerRequest, AdsPlacement adsPlacement,
                  engine::Ref<engine::RectTransform> mockupRect);
  // Reports that the player sees the advertisement. From then on the player can close it, if its
  // place allows that.
  void TrackImpressionAds();
  void CloseAds(const std::string& layerRequest);
  // Hides the advertisement while another part of the requester lies over its place.
  void SetIsCovered(const std::string& layerRequest, bool isCovered);

  // The black area behind the pictures while they are loading. Nothing happens before the first
  // advertisement.
  bool IsActiveBlackPanel() const;
  void SetIsActiveBlackPanel(bool isActive);

  void Init() override;
  void OnLateUpdate() override;

 private:
  void Open(engine::Ref<VornLayerAds> screen);
  // False if there is no rectangle to cover.
  bool TryPlace();
  void Cover(const engine::RectTransform& mockup) const;
  engine::Routine Run();
  void Fail(const std::string& problem);
  void Forget();
  void CloseByPlayer();

  engine::Ref<VornLayerAds> m_VornLayerAds;
  AdsSystem m_AdsSystem;
  // The picture with which each place goes on, so that short visits do not always show the same
  // one.
  std::map<AdsPlacement, std::size_t> m_NextPictures;
  bool m_IsInitAds = false;  // the document is loaded

  std::string m_LayerRequest;  // empty if there is no request
  AdsPlacement m_AdsPlacement = AdsPlacement::FeatureBanner;
  engine::Ref<engine::RectTransform> m_MockupRect;
  bool m_IsActiveCloseButton = false;
  bool m_IsCovered = false;
  engine::RoutineHandle m_RunAds;
};

}  // namespace ui

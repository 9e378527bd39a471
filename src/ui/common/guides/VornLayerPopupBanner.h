#pragma once

#include <string>
#include <vector>

#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class PageScroller;
class ScrollRect;
}  // namespace engine

namespace ui {

class AssetPopupBanner;
class BannerBox;
class InteractivePureButton;
class PagePoint;

// Shows a series of pictures, one page at a time. If the template has a tap area, a tap on the page
// closes it.
class VornLayerPopupBanner : public framework::ZarnBaseDialog {
 public:
  // Called once when the player closes the banner, and not when its owner hides it.
  engine::Callback<> CallbackClosePopup;

  using ZarnBaseDialog::DialogShow;
  // Shows the asset with this name below "ScriptableObject/PopupBanner/". If it is missing, that is
  // logged, and the banner counts as closed.
  void DialogShow(const std::string& nameAsset);
  void DialogShow(const engine::Shared<AssetPopupBanner>& asset, int page = 0);
  void DialogHide() override;
  void DialogDelete() override;
  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), m_ScrollRect, m_ScrollSnap, m_BannerBox, m_LeftArrow, m_RightArrow,
         m_PagePoint, m_TapButton)

 protected:
  // Creates an empty page.
  virtual engine::Ref<BannerBox> CreateBanner();
  virtual void AddEvent();
  void OnPointUp();

 private:
  void SetPopupBanner(const AssetPopupBanner& asset, int page);
  void OnSelectionChangedStartEvent();
  void OnSelectionPageChangedEvent(int page);
  void OnSelectionChangedEndEvent(int page);
  void ClearPopup();

  engine::Ref<engine::ScrollRect> m_ScrollRect;
  engine::Ref<engine::PageScroller> m_ScrollSnap;
  engine::Ref<BannerBox> m_BannerBox;  // template of a page
  engine::Ref<engine::Object> m_LeftArrow;
  engine::Ref<engine::Object> m_RightArrow;
  engine::Ref<PagePoint> m_PagePoint;
  engine::Ref<InteractivePureButton> m_TapButton;
  std::vector<engine::Ref<BannerBox>> m_BannerList;
};

// The picture lessons of the tutorial. They have a second close button.
class VornLayerTutorialPopupBanner : public VornLayerPopupBanner {
 public:
  FIELDS(BASE(VornLayerPopupBanner), m_ScrollButton)

 private:
  void AddEvent() override;

  engine::Ref<InteractivePureButton> m_ScrollButton;
};

}  // namespace ui

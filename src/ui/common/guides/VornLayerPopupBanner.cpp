#include "ui/common/guides/VornLayerPopupBanner.h"

#include "engine/content/Assets.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/PageScroller.h"
#include "ui/common/guides/AssetPopupBanner.h"
#include "ui/common/guides/BannerPages.h"
#include "ui/common/guides/PagePoint.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {

using Banner = VornLayerPopupBanner;

REGISTER_CLASS(VornLayerPopupBanner, "Zarn.Vorn.Layer.PopupBanner.VornLayerPopupBanner");
REGISTER_CLASS(VornLayerTutorialPopupBanner,
               "Zarn.Vorn.Layer.PopupBanner.VornLayerTutorialPopupBanner");

void Banner::DialogShow(const std::string& nameAsset) {
  const std::string path = "ScriptableObject/PopupBanner/" + nameAsset;
  const auto asset = engine::Assets::Current().Load<AssetPopupBanner>(path);
  if (asset) return DialogShow(asset);
  engine::LogError("There is no banner " + path);
  OnPointUp();
}

void Banner::DialogShow(const engine::Shared<AssetPopupBanner>& asset, int page) {
  ClearPopup();
  SetPopupBanner(*asset, page);
  DialogShow();
}

void Banner::DialogHide() {
  ClearPopup();
  ZarnBaseDialog::DialogHide();
}

void Banner::DialogDelete() {
  ClearPopup();
  ZarnBaseDialog::DialogDelete();
}

void Banner::OnCreate() {
  ZarnBaseDialog::OnCreate();
  AddEvent();
}

void Banner::SetPopupBanner(const AssetPopupBanner& asset, int page) {
  m_PagePoint->Init();
  for (const DataBanner& data : asset.DataBanners) {
    const auto box = m_BannerList.emplace_back(CreateBanner());
    box->SetBanner(data);
    if (asset.IsNativeSizeBanner) box->SetNativeSize();
    m_ScrollSnap->AddPage(&box->GetObject());
    box->GetObject().SetActive(true);
    m_PagePoint->AddPoint();
  }
  m_ScrollRect->IsHorizontal = m_BannerList.size() > 1;
  m_ScrollSnap->GoToPage(page, false);
  OnSelectionChangedStartEvent();
  OnSelectionPageChangedEvent(m_ScrollSnap->Page());
  OnSelectionChangedEndEvent(m_ScrollSnap->Page());
}

engine::Ref<BannerBox> Banner::CreateBanner() {
  return engine::Object::Copy(&m_BannerBox->GetObject(), &GetObject())->GetComponent<BannerBox>();
}

void Banner::AddEvent() {
  m_ScrollSnap->OnSwipeBegin.Add(this, &Banner::OnSelectionChangedStartEvent);
  m_ScrollSnap->OnPageChange.Add(this, &Banner::OnSelectionPageChangedEvent);
  m_ScrollSnap->OnSwipeEnd.Add(this, &Banner::OnSelectionChangedEndEvent);
  if (m_TapButton) m_TapButton->SetOnPointerUp({this, &Banner::OnPointUp});
}

void Banner::OnPointUp() {
  const engine::Callback<> onClosed = CallbackClosePopup.Take();
  DialogHide();
  onClosed();
}

void Banner::OnSelectionChangedStartEvent() {
  SetShown(m_LeftArrow, false);
  SetShown(m_RightArrow, false);
  SetShown(m_TapButton, false);
}

void Banner::OnSelectionPageChangedEvent(int page) {
  m_PagePoint->SelectPoint(page);
}

void Banner::OnSelectionChangedEndEvent(int page) {
  if (m_BannerList.empty()) return;
  SetShown(m_LeftArrow, page > 0);
  SetShown(m_RightArrow, page + 1 < int(m_BannerList.size()));
  SetShown(m_TapButton, true);
}

void Banner::ClearPopup() {
  if (m_BannerList.empty()) return;
  m_ScrollSnap->RemoveAllPages();
  for (const auto& box : std::exchange(m_BannerList, {})) box->GetObject().Destroy();
  m_PagePoint->ClearPoint();
}

void VornLayerTutorialPopupBanner::AddEvent() {
  VornLayerPopupBanner::AddEvent();
  m_ScrollButton->SetOnPointerUp({this, &VornLayerTutorialPopupBanner::OnPointUp});
}

}  // namespace ui

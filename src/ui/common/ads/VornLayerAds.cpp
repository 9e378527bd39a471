/*
 * Puts a picture and a text into the advertisement screen and switches its parts on and off, while
 * the caller decides what to show and when. Init empties the screen but leaves the black panel and
 * the mask as they are. The close button leads to Close, which hides the screen and then calls
 * OnCloseAds.
 */
#include "ui/common/ads/VornLayerAds.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/AspectRatioFitter.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/SoftMask.h"

namespace ui {

REGISTER_CLASS(VornLayerAds, "Zarn.Vorn.Layer.VornLayerAds");

void VornLayerAds::OnCreate() {
  ZarnBaseDialog::OnCreate();
  m_CloseButton->OnClick.Add(this, &VornLayerAds::Close);
}

void VornLayerAds::Init() {
  SetIsLoading(false);
  SetAds(nullptr, "");
  SetIsActiveAdsImage(false);
  SetIsActiveCloseButton(false);
  SetIsActiveBackground(false);
}

// The screen is already hidden when OnCloseAds runs, so this call does not hide it again if a
// listener shows it.
void VornLayerAds::Close() {
  DialogHide();
  OnCloseAds();
}

engine::RectTransform& VornLayerAds::AdsRect() const {
  return engine::RectOf(*m_AdsRect);
}

void VornLayerAds::SetAds(const engine::Shared<engine::Sprite>& picture, const std::string& text) {
  m_AdsImage->Sprite = picture;
  m_AdsText->Text = text;
  // The parent of the label is switched, so everything under it disappears along with an empty
  // text.
  m_AdsText->GetObject().Parent()->SetActive(!text.empty());
  const engine::Vector2 size = m_AdsImage->NaturalSize();
  // Without a height there is no ratio, and the last one stays. A picture of 800 x 400 gives 2.
  if (size.y > 0) {
    m_AdsImage->GetObject().GetComponent<engine::AspectRatioFitter>()->Ratio = size.x / size.y;
  }
}

void VornLayerAds::SetIsFullAds(bool isFullAds) {
  // The mask works only while the advertisement covers a part of the screen.
  m_Mask->SetEnabled(!isFullAds);
}

void VornLayerAds::SetIsLoading(bool isLoading) {
  m_LoadingAnim->SetActive(isLoading);
}

void VornLayerAds::SetIsActiveAdsImage(bool isActive) {
  m_AdsImage->GetObject().SetActive(isActive);
}

void VornLayerAds::SetIsActiveCloseButton(bool isActive) {
  m_CloseButton->GetObject().SetActive(isActive);
}

void VornLayerAds::SetIsActiveBackground(bool isActive) {
  m_Background->SetActive(isActive);
}

bool VornLayerAds::IsActiveLoadPanel() const {
  return m_BlackPanel->IsActive();
}

void VornLayerAds::SetIsActiveLoadPanel(bool isActive) {
  m_BlackPanel->SetActive(isActive);
}

void VornLayerAds::DialogShow() {
  m_GroupLayer->SetActive(true);
  ZarnBaseDialog::DialogShow();
}

void VornLayerAds::DialogHide() {
  m_GroupLayer->SetActive(false);
  ZarnBaseDialog::DialogHide();
}

}  // namespace ui

/*
 * Shows one advertisement at a time on a shared screen, for the layer that asked for it.
 * RequestAds stores the request and asks for the screen, Open places and shows it, and the routine
 * Run downloads the list and the pictures and then changes them. The name in m_LayerRequest marks
 * the request as alive: CloseAds and SetIsCovered act only for that name, and Forget clears it.
 * The result is reported through OnResponseAds, and a closing by the player through OnCloseAds.
 */
#include "ui/common/ads/VornAdsManager.h"

#include "data/config/GameConfigModel.h"
#include "engine/content/Json.h"
#include "engine/graphics/PictureFile.h"
#include "engine/http/HttpRequest.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/RectTransform.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/RequestScreen.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "online/analytics/VornGameAnalytics.h"
#include "ui/common/ads/VornLayerAds.h"

namespace ui {

using framework::ZarnDialogSort;

REGISTER_CLASS(VornAdsManager, "Zarn.Vorn.Ads.VornAdsManager");

namespace {

// 1 MiB for the list and 8 MiB for each picture.
constexpr int64_t MaxDocumentBytes = 1 << 20;
constexpr int64_t MaxPictureBytes = 8 << 20;
constexpr int MaxPictureSide = 4096;
constexpr double DownloadSeconds = 5;  // for each file; short, because the player is waiting

ZarnDialogSort SortOf(AdsPlacement placement) {
  if (placement == AdsPlacement::FeatureBanner) return ZarnDialogSort::High;
  return placement == AdsPlacement::LoadingScreen ? ZarnDialogSort::Font : ZarnDialogSort::Medium;
}

}  // namespace

void VornAdsManager::Init() {
  GetObject().KeepAcrossScenes();
}

void VornAdsManager::RequestAds(const std::string& layerRequest, AdsPlacement adsPlacement,
                                engine::Ref<engine::RectTransform> mockupRect) {
  // All of the request is stored before the screen is asked for, because Open and TryPlace read it
  // from these members.
  m_LayerRequest = layerRequest;
  m_AdsPlacement = adsPlacement;
  m_MockupRect = mockupRect;
  m_IsCovered = false;
  framework::RequestScreen<VornLayerAds>("Ads/VornLayerAds", framework::Hidden,
                                         {this, &VornAdsManager::Open});
}

void VornAdsManager::TrackImpressionAds() {
  // Only a FeatureBanner gets a close button, and not before this call.
  if (m_VornLayerAds && m_IsActiveCloseButton) m_VornLayerAds->SetIsActiveCloseButton(true);
}

void VornAdsManager::CloseAds(const std::string& layerRequest) {
  // A layer whose advertisement was replaced by that of another layer cannot close the new one.
  // OnLateUpdate passes m_LayerRequest itself, which Forget empties, so the parameter must not be
  // read after that call.
  if (layerRequest != m_LayerRequest) return;
  // Comes before Close, so that this closing cannot reach CloseByPlayer and be reported as the
  // player's.
  Forget();
  if (m_VornLayerAds) m_VornLayerAds->Close();
}

void VornAdsManager::SetIsCovered(const std::string& layerRequest, bool isCovered) {
  if (layerRequest != m_LayerRequest) return;
  // Remembered even without a screen, since TryPlace applies it later. Only the rectangle is
  // hidden, and Run goes on.
  m_IsCovered = isCovered;
  if (m_VornLayerAds) m_VornLayerAds->AdsRect().GetObject().SetActive(!isCovered);
}

bool VornAdsManager::IsActiveBlackPanel() const {
  return m_VornLayerAds && m_VornLayerAds->IsActiveLoadPanel();
}

void VornAdsManager::SetIsActiveBlackPanel(bool isActive) {
  if (m_VornLayerAds) m_VornLayerAds->SetIsActiveLoadPanel(isActive);
}

void VornAdsManager::Open(engine::Ref<VornLayerAds> screen) {
  m_VornLayerAds = screen;
  // The player has closed the advertisement before its screen was loaded.
  if (m_LayerRequest.empty()) return;
  // A routine of an earlier request would go on changing the pictures on the same screen.
  m_RunAds.Stop();
  m_VornLayerAds->Init();
  // Set for each request, because Forget removes it.
  m_VornLayerAds->OnCloseAds = {this, &VornAdsManager::CloseByPlayer};
  if (!TryPlace()) {
    Fail("Request param mockupRect for ads type " + engine::EnumText(m_AdsPlacement));
    return;
  }
  m_VornLayerAds->SetIsLoading(true);
  m_VornLayerAds->DialogShow();
  m_RunAds = StartRoutine(Run());
}

bool VornAdsManager::TryPlace() {
  const bool isFull = m_AdsPlacement == AdsPlacement::LoadingScreen;
  m_IsActiveCloseButton = m_AdsPlacement == AdsPlacement::FeatureBanner;
  m_VornLayerAds->SetIsActiveLoadPanel(!isFull);
  m_VornLayerAds->SetIsFullAds(isFull);
  if (const ZarnDialogSort sort = SortOf(m_AdsPlacement); m_VornLayerAds->DialogSort() != sort) {
    framework::ZarnFramework::GetSystem<framework::ZarnDialogSystem>()->CommandChangeSort(
        m_VornLayerAds->DialogType(), sort);
  }
  engine::RectTransform& place = m_VornLayerAds->AdsRect();
  place.GetObject().SetActive(!m_IsCovered);
  if (isFull) {
    place.SetPivot({0.5f, 0.5f});
    place.Stretch();
    return true;
  }
  if (m_MockupRect) Cover(*m_MockupRect);
  // Without a rectangle to copy there is no place for the advertisement, and Open reports the
  // failure. Only the full screen of LoadingScreen does without one.
  return bool(m_MockupRect);
}

void VornAdsManager::Cover(const engine::RectTransform& mockup) const {
  engine::RectTransform& place = m_VornLayerAds->AdsRect();
  place.SetAnchors(mockup.AnchorMin(), mockup.AnchorMax());
  // The same position with another pivot would give a shifted rectangle, so both are copied.
  place.SetPivot(mockup.Pivot());
  place.SetSize(mockup.Size());
  place.GetObject().SetPosition(mockup.GetObject().Position());
}

// The rectangle moves when the window changes its size.
void VornAdsManager::OnLateUpdate() {
  const bool isFull = m_AdsPlacement == AdsPlacement::LoadingScreen;
  if (isFull || !m_VornLayerAds || !m_VornLayerAds->IsVisible()) return;
  const bool hasPlace = m_MockupRect && m_MockupRect->GetObject().IsActiveInScene();
  // If the layer's rectangle is gone or inactive, the advertisement goes too, without a call of
  // OnCloseAds.
  hasPlace ? Cover(*m_MockupRect) : CloseAds(m_LayerRequest);
}

engine::Routine VornAdsManager::Run() {
  // The list is downloaded once and then kept. After a failure the flag stays false, so the next
  // request tries again.
  if (!m_IsInitAds) {
    const auto request =
        engine::HttpRequest::Send({.Address = data::GameConfigModel::I().AdspaceJsonPath,
                                   .MaxBytes = MaxDocumentBytes,
                                   .TimeoutSeconds = DownloadSeconds});
    co_await request;
    if (request->HasFailed()) co_return Fail(request->Error());
    // Read into a local first, so that a broken document leaves m_AdsSystem as it was.
    AdsSystem document;
    if (!engine::ReadJson(request->Text(), document)) co_return Fail("the list of ads is no JSON");
    m_AdsSystem = std::move(document);
    m_IsInitAds = true;
  }
  // Remains valid across the waits below, because m_AdsSystem is not assigned again once it is
  // loaded.
  const AdsSource* source = m_AdsSystem.Find(m_AdsPlacement);
  if (source == nullptr) co_return Fail("No ads source");

  std::vector<engine::Shared<engine::Sprite>> pictures;
  // The number of finished pictures is also the index of the next one. All are loaded before the
  // first is shown, and a single failure ends the whole request.
  while (pictures.size() < source->AdsSourceNames.size()) {
    const auto request =
        engine::HttpRequest::Send({.Address = m_AdsSystem.AddressOf(*source, pictures.size()),
                                   .MaxBytes = MaxPictureBytes,
                                   .TimeoutSeconds = DownloadSeconds});
    co_await request;
    // The screen may have been closed during the download. That is no failure, so nothing is
    // reported.
    if (!m_VornLayerAds || !m_VornLayerAds->IsVisible()) co_return;
    if (request->HasFailed()) co_return Fail(request->Error());
    auto picture = engine::New<engine::Sprite>();
    picture->Picture = engine::DecodePicture(request->Bytes(), MaxPictureSide);
    if (!picture->Picture) co_return Fail("an ad that is no picture");
    pictures.push_back(picture);
  }
  const bool changes = pictures.size() > 1 && source->TimeChange > 0;
  // Kept between requests, so the series continues where it stopped: if picture 0 of three was
  // shown last, the next request starts with picture 1.
  std::size_t& next = m_NextPictures[m_AdsPlacement];
  const auto showNext = [&] {
    m_VornLayerAds->SetAds(pictures[next], source->TextOf(next));
    if (changes) next = (next + 1) % pictures.size();
  };
  showNext();
  m_VornLayerAds->SetIsLoading(false);
  m_VornLayerAds->SetIsActiveAdsImage(true);
  OnResponseAds(true, "");
  online::VornGameAnalytics::AdsView(engine::EnumText(m_AdsPlacement));

  // Runs until Forget or Open stops the routine or the screen is gone. With a single picture or a
  // TimeChange of 0, the routine ends here.
  while (changes) {
    co_await engine::Seconds(source->TimeChange);
    if (!m_VornLayerAds) co_return;
    showNext();
  }
}

void VornAdsManager::Fail(const std::string& problem) {
  OnResponseAds(false, problem);
  // Closes the screen, because its busy sign would otherwise never go away.
  if (m_VornLayerAds) m_VornLayerAds->DialogHide();
}

void VornAdsManager::Forget() {
  if (m_VornLayerAds) m_VornLayerAds->OnCloseAds = nullptr;
  m_RunAds.Stop();
  // The empty name tells Open to ignore a screen that arrives late.
  m_LayerRequest.clear();
}

void VornAdsManager::CloseByPlayer() {
  // Comes first, so that a new RequestAds made in OnCloseAds is not cleared again.
  Forget();
  OnCloseAds();
}

}  // namespace ui

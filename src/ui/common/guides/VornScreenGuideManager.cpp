/*
 * Looks up guide pictures in two stages. Initialize loads one list of paths for the current
 * language; the GetScreenGuide overloads then read an entry of that list at once, while
 * GetDataBannerList loads the banner asset behind a path asynchronously. Until the list is there,
 * a lookup only logs. Both kinds of load hold a reference to the manager and check it before they
 * touch its members.
 */
#include "ui/common/guides/VornScreenGuideManager.h"

#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "ui/common/guides/AssetPopupBanner.h"

namespace ui {

using engine::Callback;
using engine::Shared;

REGISTER_CLASS(VornScreenGuideManager, "Zarn.Vorn.ScreenGuide.VornScreenGuideManager");

namespace {

framework::ZarnBaseResourceAccess& Loader() {
  return *framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>()->Loader();
}

void ReportMissing(const std::string& path) {
  engine::LogError("The screen guide " + path + " cannot be loaded.");
}

}  // namespace

void VornScreenGuideManager::Init() {
  GetObject().KeepAcrossScenes();
}

engine::Routine VornScreenGuideManager::Initialize() {
  const std::string path = framework::Settings()->Data.Language == framework::Culture::TH
                               ? "ScriptableObject/PopupBanner/ScreenGuideThai"
                               : "ScriptableObject/PopupBanner/ScreenGuideEnglish";
  // The exchange stores the new path in either case. Returning early also needs a list, so if the
  // first load failed, the next call with the same language tries again.
  if (std::exchange(m_ListPath, path) == path && m_AssetBannerList) co_return;
  co_await Loader().LoadAssetBundleAssetAsync<AssetPopupBannerLanguage>(
      path, true, [self = engine::Ref(this)](Shared<AssetPopupBannerLanguage> list) {
        if (self) self->m_AssetBannerList = std::move(list);
      });
  if (!m_AssetBannerList) ReportMissing(path);
}

void VornScreenGuideManager::GetScreenGuide(
    GuideCategory guideCategory, GuideSubCategory subCategory,
    const Callback<const AssetPopupBannerPath&, int>& callback) const {
  // Capturing by reference works because the other overload calls this lambda before it returns,
  // or not at all.
  GetScreenGuide(guideCategory, [&](const AssetPopupBannerPath& paths) {
    callback(paths, PageOf(guideCategory, subCategory));
  });
}

void VornScreenGuideManager::GetScreenGuide(
    GuideCategory guideCategory, const Callback<const AssetPopupBannerPath&>& callback) const {
  // The cast is to an unsigned type, so a negative category becomes a huge index and fails the
  // same range check as one that is too large.
  const auto index = std::size_t(guideCategory);
  if (!m_AssetBannerList || index >= m_AssetBannerList->AssetPopupBannerList.size()) {
    return ReportMissing("of the category " + std::to_string(index));
  }
  callback(m_AssetBannerList->AssetPopupBannerList[index]);
}

void VornScreenGuideManager::GetDataBannerList(const std::string& assetPath,
                                               BannerCallback callback) {
  OnBusy(true);
  Loader().StartLoadAssetBundleAssetAsync<AssetPopupBanner>(
      assetPath, true,
      [self = engine::Ref(this), assetPath, callback](const Shared<AssetPopupBanner>& asset) {
        // The bundle is unloaded and OnBusy(false) is raised after a failure too, so a listener
        // that shows a waiting state is released. The callback runs first, even if the manager is
        // gone by then.
        asset ? callback(asset) : ReportMissing(assetPath);
        Loader().UnloadAssetBundle(assetPath);
        if (self) self->OnBusy(false);
      });
}

void VornScreenGuideManager::GetIconDataBannerList(GuideCategory guideCategory,
                                                   const BannerCallback& callback) {
  GetScreenGuide(guideCategory, [&](const AssetPopupBannerPath& paths) {
    GetDataBannerList(paths.IconBannerSpritePath, callback);
  });
}

}  // namespace ui

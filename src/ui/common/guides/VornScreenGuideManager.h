#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/reflect/Shared.h"
#include "framework/core/ZarnSingleton.h"
#include "ui/common/guides/GuideCategory.h"

namespace ui {

class AssetPopupBanner;
class AssetPopupBannerLanguage;
struct AssetPopupBannerPath;

// Knows where the screen guide's pictures are, and loads those of a category when they are wanted.
// What cannot be loaded is logged, and its callback is not called.
class VornScreenGuideManager : public framework::ZarnSingleton<VornScreenGuideManager> {
 public:
  using BannerCallback = engine::Callback<const engine::Shared<AssetPopupBanner>&>;

  engine::Event<bool> OnBusy;  // Raised before and after each load of a category.

  // Loads the list of the player's language, once in a run.
  engine::Routine Initialize();
  // The callback also gets the page's number within the category.
  void GetScreenGuide(GuideCategory guideCategory, GuideSubCategory subCategory,
                      const engine::Callback<const AssetPopupBannerPath&, int>& callback) const;
  void GetScreenGuide(GuideCategory guideCategory,
                      const engine::Callback<const AssetPopupBannerPath&>& callback) const;
  void GetDataBannerList(const std::string& assetPath, BannerCallback callback);
  void GetIconDataBannerList(GuideCategory guideCategory, const BannerCallback& callback);

  void Init() override;

 private:
  engine::Shared<AssetPopupBannerLanguage> m_AssetBannerList;  // none until it has been loaded
};

}  // namespace ui

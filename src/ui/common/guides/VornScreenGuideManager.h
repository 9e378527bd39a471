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

// Finds the pictures of the screen guide, and loads a category when it is needed. If loading fails,
// that is logged, and the callback is not called.
class VornScreenGuideManager : public framework::ZarnSingleton<VornScreenGuideManager> {
 public:
  using BannerCallback = engine::Callback<const engine::Shared<AssetPopupBanner>&>;

  engine::Event<bool> OnBusy;  // raised before and after loading a category

  // Loads the list for the player's language. Call it again when the language may have changed.
  engine::Routine Initialize();
  // The callback also gets the index of the page in the category.
  void GetScreenGuide(GuideCategory guideCategory, GuideSubCategory subCategory,
                      const engine::Callback<const AssetPopupBannerPath&, int>& callback) const;
  void GetScreenGuide(GuideCategory guideCategory,
                      const engine::Callback<const AssetPopupBannerPath&>& callback) const;
  void GetDataBannerList(const std::string& assetPath, BannerCallback callback);
  void GetIconDataBannerList(GuideCategory guideCategory, const BannerCallback& callback);

  void Init() override;

 private:
  std::string m_ListPath;
  engine::Shared<AssetPopupBannerLanguage> m_AssetBannerList;  // none until it has been loaded
};

}  // namespace ui

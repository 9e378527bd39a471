#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Sprite;
}

namespace ui {

// One page of a banner.
struct DataBanner {
  std::string HeaderLocalKey;
  engine::Shared<engine::Sprite> BannerSprite;
  std::string CaptionLocalKey;  // explains the picture; may be empty
  FIELDS(HeaderLocalKey, BannerSprite, CaptionLocalKey)
};

// A series of pictures, in the order of their pages.
class AssetPopupBanner : public engine::Asset {
 public:
  bool IsNativeSizeBanner = false;
  std::vector<DataBanner> DataBanners;
  FIELDS(IsNativeSizeBanner, DataBanners)
};

// The paths of the pictures for one guide category: the full pages, and the rows of the handbook.
struct AssetPopupBannerPath {
  std::string BannerSpritePath;
  std::string IconBannerSpritePath;
  FIELDS(BannerSpritePath, IconBannerSpritePath)
};

// The screen guide in one language, in the order of GuideCategory.
class AssetPopupBannerLanguage : public engine::Asset {
 public:
  std::vector<AssetPopupBannerPath> AssetPopupBannerList;
  FIELDS(AssetPopupBannerList)
};

}  // namespace ui

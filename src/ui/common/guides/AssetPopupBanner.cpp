/*
 * Registers the banner records by type alone, and the asset classes together with the full names
 * given here.
 */
#include "ui/common/guides/AssetPopupBanner.h"

#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_RECORD(DataBanner);
REGISTER_RECORD(AssetPopupBannerPath);
REGISTER_CLASS(AssetPopupBanner, "Zarn.Vorn.Layer.PopupBanner.AssetPopupBanner");
REGISTER_CLASS(AssetPopupBannerLanguage, "Zarn.Vorn.Layer.PopupBanner.AssetPopupBannerLanguage");

}  // namespace ui

/*
 * Fills the boxes that show a banner page, turning its keys into localized texts. Taps on the
 * close button or on a list item go to callbacks that the owner supplies.
 */
#include "ui/common/guides/BannerPages.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/common/guides/AssetPopupBanner.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {

REGISTER_CLASS(BannerBox, "Zarn.Vorn.Layer.PopupBanner.BannerBox");
REGISTER_CLASS(ScreenGuideBox, "Zarn.Vorn.Layer.PopupBanner.ScreenGuideBox");
REGISTER_CLASS(ScreenGuideItem, "Zarn.Vorn.Layer.PopupBanner.ScreenGuideItem");

namespace {

// An empty key means no text and is not looked up.
std::string TextOf(const std::string& key) {
  return key.empty() ? "" : data::LocalizeSystem::Get(key);
}

}  // namespace

void BannerBox::SetBanner(const DataBanner& data) {
  SetText(m_HeaderText, TextOf(data.HeaderLocalKey));
  SetText(m_CaptionText, TextOf(data.CaptionLocalKey));
  ShowSprite(m_Image, data.BannerSprite);
}

void BannerBox::SetNativeSize() {
  m_Image->SetNaturalSize();
}

void ScreenGuideBox::SetOnPointerUp(engine::Callback<> callback) {
  m_CloseButton->SetOnPointerUp(std::move(callback));
}

void ScreenGuideItem::Init(const DataBanner& data, int index, engine::Callback<int> action) {
  SetBanner(data);
  // The button keeps its own action and index, so a reused item needs a new Init to report another
  // index.
  m_Button->SetOnPointerUp([action = std::move(action), index] { action(index); });
}

void ScreenGuideItem::Clear() {
  // A default page has empty keys and no picture; the button keeps its action.
  SetBanner({});
}

}  // namespace ui

/*
 * Switches between guide categories and lists the pages of the chosen one. SetActiveButton empties
 * the list at once and requests the asset of the category, and ListPages fills the list when the
 * asset arrives. A chosen item goes through SelectScreenGuide to OnSetAssetBanner, with the
 * category and the index of the page.
 */
#include "ui/common/guides/VornLayerHandbook.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "framework/resources/VornObjectPool.h"
#include "ui/common/guides/AssetPopupBanner.h"
#include "ui/common/guides/BannerPages.h"
#include "ui/common/guides/VornScreenGuideManager.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {

REGISTER_CLASS(VornLayerHandbook, "Zarn.Vorn.Layer.PopupBanner.VornLayerHandbook");

void VornLayerHandbook::Init() {
  for (int index = 0; const auto& button : m_GuideCategoryList) {
    // The place of a button in the list is its category, so the list must have the order of the
    // enum.
    button->SetOnPointerUp(
        [this, category = GuideCategory(index++)] { SetActiveButton(category); });
  }
  m_BackButton->SetOnPointerUp([this] { OnClose(); });
}

void VornLayerHandbook::DialogShow() {
  ZarnBaseDialog::DialogShow();
  SetActiveButton(GuideCategory::AcademyHall);
}

void VornLayerHandbook::ClearItem() {
  for (const auto& item : std::exchange(m_ScreenGuideItemList, {})) {
    item->Clear();
    m_ItemTemplatePool->Pool(&item->GetObject());
  }
}

void VornLayerHandbook::SetActiveButton(GuideCategory guideCategory) {
  ClearItem();
  m_GuideCategory = guideCategory;
  for (int index = 0; const auto& button : m_GuideCategoryList) {
    button->GetObject().GetComponent<engine::Image>()->Sprite =
        m_ButtonSpriteList.at(GuideCategory(index++) == guideCategory ? 0 : 1);
  }
  VornScreenGuideManager::I().GetIconDataBannerList(
      guideCategory, [self = engine::Ref(this),
                      request = ++m_Request](const engine::Shared<AssetPopupBanner>& asset) {
        // The layer may be gone when the asset arrives, so this is tested before the number is
        // read.
        if (self && self->m_Request == request) self->ListPages(*asset);
      });
}

void VornLayerHandbook::ListPages(const AssetPopupBanner& asset) {
  for (int index = 0; const DataBanner& data : asset.DataBanners) {
    const auto item = m_ItemTemplatePool->GetObject<ScreenGuideItem>();
    item->Init(data, index++, {this, &VornLayerHandbook::SelectScreenGuide});
    // The pool has its own GetObject, which takes an object out of it, so the one of the component
    // must be named in full.
    item->GetObject().SetParent(&m_ItemTemplatePool->Component::GetObject(), false);
    m_ScreenGuideItemList.push_back(item);
  }
}

}  // namespace ui

#pragma once

#include <vector>

#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "ui/common/guides/GuideCategory.h"

namespace engine {
class Sprite;
}

namespace framework {
class VornObjectPool;
}

namespace ui {

class AssetPopupBanner;
class InteractivePureButton;
class ScreenGuideItem;

// The contents of the screen guide: a button for each category, and the pages of the chosen one.
class VornLayerHandbook : public framework::ZarnBaseDialog {
 public:
  engine::Callback<GuideCategory, int> OnSetAssetBanner;  // the player has chosen a page
  engine::Callback<> OnClose;

  void Init();
  // Always starts with the first category.
  void DialogShow() override;
  void SelectScreenGuide(int index) { OnSetAssetBanner(m_GuideCategory, index); }
  void ClearItem();

  FIELDS(BASE(ZarnBaseDialog), m_GuideCategoryList, m_ButtonSpriteList, m_BackButton,
         m_ItemTemplatePool)

 private:
  void SetActiveButton(GuideCategory guideCategory);
  void ListPages(const AssetPopupBanner& asset);

  std::vector<engine::Ref<InteractivePureButton>> m_GuideCategoryList;
  std::vector<engine::Shared<engine::Sprite>>
      m_ButtonSpriteList;  // for the chosen button, and for all others
  engine::Ref<InteractivePureButton> m_BackButton;
  engine::Ref<framework::VornObjectPool> m_ItemTemplatePool;
  std::vector<engine::Ref<ScreenGuideItem>> m_ScreenGuideItemList;
  GuideCategory m_GuideCategory = GuideCategory::AcademyHall;
  int m_Request = 0;  // increases with each request, to ignore pages that are loaded too late
};

}  // namespace ui

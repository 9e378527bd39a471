#pragma once

#include "ui/progression/book/CollectionPage.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace ui::book {

// The materials, and the monsters that drop them.
class MaterialCollectionPanelUI : public CollectionPage {
 public:
  FIELDS(BASE(CollectionPage), m_Icon, m_MaterialInfo, m_MonsterPool)

 protected:
  void ShowDetail(const Topic& topic) override;

 private:
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Label> m_MaterialInfo;
  engine::Ref<CellList> m_MonsterPool;
  LatestIcon m_Loader;
};

}  // namespace ui::book

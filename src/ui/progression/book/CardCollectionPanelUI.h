#pragma once

#include "data/catalogue/VornActorItemRarityObject.h"
#include "data/tables/ItemTables.h"
#include "ui/progression/book/CollectionPage.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class Toggle;
}

namespace ui::book {

// The cards, with a filter for the part on which they are worn.
class CardCollectionPanelUI : public CollectionPage {
 public:
  MEMBER_ENUM(PartFilter, uint8_t, All, Head, Body, Back, Arm, Leg);

  // Also removes the filter.
  void Reset() override;
  // Selects the first card that matches.
  void Filter(PartFilter filter);

  FIELDS(BASE(CollectionPage), m_AllToggle, m_Icon, m_Description, m_RewardPool, m_RarityObject)
  OPERATIONS(&CardCollectionPanelUI::Filter)

 protected:
  std::vector<Topic> Listed() const override;
  void ShowDetail(const Topic& topic) override;

 private:
  std::string InRarityColor(const data::Equipment& card, const std::string& text) const;
  std::string CreateDescription(const Topic& topic) const;
  void CreateRewards(const Topic& topic);

  engine::Ref<engine::Toggle> m_AllToggle;
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Label> m_Description;
  engine::Ref<CellList> m_RewardPool;
  engine::Shared<data::VornActorItemRarityObject> m_RarityObject;
  LatestIcon m_Loader;
  PartFilter m_Filter = PartFilter::All;
};

}  // namespace ui::book

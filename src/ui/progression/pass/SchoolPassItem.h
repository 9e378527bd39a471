#pragma once

#include "engine/core/Callback.h"
#include "ui/progression/RewardCell.h"

namespace engine {
class Button;
class Label;
class Object;
}  // namespace engine

namespace ui {

// A reward of the season pass, or an empty place.
class SchoolPassItem : public RewardCell {
 public:
  struct Content {
    RewardFace Reward;  // the place is empty if this has no path
    int32_t Quantity = 1;
    bool IsUnlocked = false;
    bool IsClaimed = false;
    bool NeedsVip = false;  // the player does not have the premium pass
    engine::Callback<> OnPress;
  };

  void SetItem(const Content& content);
  void OnClick() { m_OnPress(); }

  FIELDS(BASE(RewardCell), m_Item, m_ShowItemInfoButton, m_Claimed, m_Checkmark, m_VipDisable)
  OPERATIONS(&SchoolPassItem::OnClick)

 private:
  engine::Ref<engine::Object> m_Item;
  engine::Ref<engine::Button> m_ShowItemInfoButton;
  engine::Ref<engine::Object> m_Claimed;
  engine::Ref<engine::Object> m_Checkmark;  // visible if it can be claimed now
  engine::Ref<engine::Object> m_VipDisable;

  engine::Callback<> m_OnPress;
};

// One level with its free and its premium reward.
class SchoolPassRewardTemplate : public engine::Component {
 public:
  engine::Ref<engine::Label> RewardNumber;
  engine::Ref<engine::Object> Reached;  // visible if the player has reached this level
  engine::Ref<SchoolPassItem> StandardReward;
  engine::Ref<SchoolPassItem> PremiumReward;
  FIELDS(RewardNumber, Reached, StandardReward, PremiumReward)
};

}  // namespace ui

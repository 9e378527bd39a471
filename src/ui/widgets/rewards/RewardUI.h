#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace data {
struct Reward;
struct RewardDetail;
}  // namespace data
namespace engine {
class Label;
}

namespace ui {

// The icon of a reward with its amount. A row that is none is ignored. With an empty path, the icon
// stays.
class RewardUI : public engine::Component {
 public:
  void Initialize(const engine::Shared<data::Reward>& reward);
  // The amount is hidden if it is 1, except for money.
  void Initialize(const engine::Shared<data::RewardDetail>& rewardDetail);
  void Initialize(const std::string& amountText, const std::string& assetPath);

  // Empty if the row is missing, or if this kind of reward has no icon.
  static std::string GetAssetPathFromRewardDetail(const data::RewardDetail& rewardDetail);

  FIELDS(m_Icon, m_Amount)

 private:
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Label> m_Amount;
  LatestIcon m_Loader;
};

}  // namespace ui

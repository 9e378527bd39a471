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

// The icon of a reward with its amount. A row that is none changes nothing, and an empty path
// leaves the icon as it is.
class RewardUI : public engine::Component {
 public:
  void Initialize(const engine::Shared<data::Reward>& reward);
  // A single thing has no amount, unless it is money.
  void Initialize(const engine::Shared<data::RewardDetail>& rewardDetail);
  void Initialize(const std::string& amountText, const std::string& assetPath);

  // Empty for a missing row and for kinds of reward without an icon.
  static std::string GetAssetPathFromRewardDetail(const data::RewardDetail& rewardDetail);

  FIELDS(m_Icon, m_Amount)

 private:
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Label> m_Amount;
  LatestIcon m_Loader;
};

}  // namespace ui

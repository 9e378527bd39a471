/*
 * Turns a reward into an amount text and an icon path, and shows both. The two overloads for rows
 * end in the one for texts, which writes the label and starts the loading. For a detail, its kind
 * chooses the table and RewardKeyValue the row, while the two kinds of experience have fixed
 * paths.
 */
#include "ui/widgets/rewards/RewardUI.h"

#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Amounts.h"

namespace ui {
namespace {

using data::RewardObject;

constexpr const char* AccountExpPath = "ScriptableObject/EXP/AccountEXP";
constexpr const char* SchoolPassExpPath = "ScriptableObject/EXP/SchoolPassEXP";

template <class Row>
std::string AssetPathOf(int32_t id) {
  const auto row = data::FindRow<Row>(id);
  // A missing row gives an empty path, which leads to Cancel instead of a request.
  return row ? row->AssetPath : "";
}

}  // namespace

REGISTER_CLASS(RewardUI, "Zarn.Vorn.Ui.RewardUI");

void RewardUI::Initialize(const engine::Shared<data::Reward>& reward) {
  if (reward) Initialize("1", reward->AssetPath);
}

void RewardUI::Initialize(const engine::Shared<data::RewardDetail>& rewardDetail) {
  if (!rewardDetail) return;
  const int32_t amount = rewardDetail->RewardAmount;
  // One item shows no number, five items do, and money does even if it is 1.
  const bool isCounted = amount > 1 || rewardDetail->RewardObject == RewardObject::VirtualCurrency;
  Initialize(isCounted ? AmountText(amount) : "", GetAssetPathFromRewardDetail(*rewardDetail));
}

void RewardUI::Initialize(const std::string& amountText, const std::string& assetPath) {
  m_Amount->Text = amountText;
  // Cancel keeps the visible picture, but outdates a request that is still loading, so it cannot
  // replace the picture later.
  assetPath.empty() ? m_Loader.Cancel() : m_Loader.Load(m_Icon, assetPath);
}

std::string RewardUI::GetAssetPathFromRewardDetail(const data::RewardDetail& rewardDetail) {
  const int32_t id = rewardDetail.RewardKeyValue;
  switch (rewardDetail.RewardObject) {
    case RewardObject::Item:
      return AssetPathOf<data::Item>(id);
    case RewardObject::Equipment:
      return AssetPathOf<data::Equipment>(id);
    case RewardObject::VirtualCurrency:
      return AssetPathOf<data::VirtualCurrency>(id);
    case RewardObject::ObjectColor:
      return AssetPathOf<data::ObjectColor>(id);
    case RewardObject::AccountEXP:
      return AccountExpPath;
    case RewardObject::SchoolPassEXP:
      return SchoolPassExpPath;
    default:
      return "";
  }
}

}  // namespace ui

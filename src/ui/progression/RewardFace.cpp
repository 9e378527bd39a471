/*
 * Chooses the picture, name and rarity that stand for a reward. A box that stays closed represents
 * itself. For one that opens by force, Of asks FaceOf about a single detail and falls back to the
 * box if that detail has no picture.
 */
#include "ui/progression/RewardFace.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "ui/widgets/rewards/RewardUI.h"

namespace ui {
namespace {

using battle::InventoryHelper;
using data::RewardObject;

RewardFace FaceOf(const data::RewardDetail& detail, const data::Reward& reward) {
  RewardFace face{RewardUI::GetAssetPathFromRewardDetail(detail), reward.Name, reward.Rarity};
  const bool isItem = detail.RewardObject == RewardObject::Item ||
                      detail.RewardObject == RewardObject::Equipment ||
                      detail.RewardObject == RewardObject::VirtualCurrency;
  // Other kinds are not looked up as items and keep the name and rarity of the box.
  if (!isItem) return face;
  const auto facts = InventoryHelper::GetData(
      detail.RewardKeyValue,
      InventoryHelper::ConvertRewardObjectToItemGroupType(detail.RewardObject));
  if (!facts) return face;
  face.Name = facts->Name;
  face.Rarity = facts->Rarity;
  return face;
}

}  // namespace

RewardFace RewardFace::Of(const data::Reward& reward, bool showsLast) {
  RewardFace own{reward.AssetPath, reward.Name, reward.Rarity};
  if (!reward.IsForceOpen || reward.RewardDetails.IsNoneOrEmpty()) return own;
  // With three details, showsLast picks index 2. The check for an empty list above keeps the index
  // from becoming -1.
  const int shown = showsLast ? reward.RewardDetails.Count() - 1 : 0;
  const RewardFace content = FaceOf(*reward.RewardDetails[shown], reward);
  return content.AssetPath.empty() ? own : content;
}

}  // namespace ui

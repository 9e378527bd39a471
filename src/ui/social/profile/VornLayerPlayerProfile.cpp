/*
 * Fills a dialog with the data of one player. SetPlayerProfile is the entry point: it shows the
 * dialog and then hands the profile, or the score inside it, to one setter for each area of the
 * screen. The setters turn numbers into names and pictures through table rows and loaded art. They
 * write their widgets even when a lookup finds nothing, so no text or picture of an earlier
 * profile stays behind. The profile itself is not stored, so a change in the data needs another
 * call.
 */
#include "ui/social/profile/VornLayerPlayerProfile.h"

#include <set>

#include "data/catalogue/VornActorObjects.h"
#include "data/catalogue/VornBehaviorRankObject.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/ItemTables.h"
#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "framework/resources/LoadAsset.h"
#include "net/protocol/social/FriendRecords.h"
#include "ui/social/profile/LevelProgress.h"
#include "ui/social/ranking/VornLeaderboardManager.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Catalogue.h"
#include "ui/widgets/CharacterPreview.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

using engine::Format;
using engine::Shared;

constexpr int32_t DefaultFavouriteWeapon = 101;

// Returns the band with the highest lower limit that the rating reaches. None if it is below all
// limits.
Shared<data::BehaviorRank> BandOf(int32_t rating) {
  // Stays none until a row qualifies. With lower limits 0, 50 and 80, a rating of 60 skips 80 and
  // ends with 50, in whatever order the rows come. Of two rows with the same limit, the first one
  // met wins.
  Shared<data::BehaviorRank> band;
  framework::ZarnFramework::GetSystem<data::DatabaseSystem>()->ForEachRow<data::BehaviorRank>(
      [&](const Shared<data::BehaviorRank>& row) {
        if (row->RatingFrom <= rating && (!band || row->RatingFrom > band->RatingFrom)) band = row;
      });
  return band;
}

// Searches the icons of a class for the one with this subclass. The result is none if the class
// has no such icon, so callers must accept that.
Shared<engine::Sprite> SubClassSprite(const data::VornActorCharacterObject& art, int32_t subClass) {
  const auto& icons = art.SubClassIconList;
  const auto found = std::ranges::find(icons, subClass, &data::SubClassIcon::SubClassId);
  return found == icons.end() ? nullptr : found->SubClassSprite;
}

}  // namespace

REGISTER_CLASS(VornLayerPlayerProfile, "Zarn.Vorn.Layer.PlayerProfile.VornLayerPlayerProfile");

void VornLayerPlayerProfile::SetPlayerProfile(const net::UserProfile& profile) {
  DialogShow();
  // A profile without a score is shown with a default one, so the setters below need no check for
  // a missing score.
  const net::UserScore score = profile.Score ? *profile.Score : net::UserScore();
  SetProfile(profile);
  SetBehavior(profile.BehaviorRating);
  SetScore(score);
  SetRank(score);
  // Without favourites, the list holds just the default weapon. Only the first position can then
  // show a class, and the others are hidden.
  SetFavorite(score.FavouriteWeapon ? score.FavouriteWeapon.Items()
                                    : std::vector{DefaultFavouriteWeapon});
  m_Character->CreateCharacter(profile.Gender, profile.Appearance);
}

void VornLayerPlayerProfile::DialogShow() {
  ZarnBaseDialog::DialogShow();
  m_System->CommandChangeSort(DialogType(), DialogSort());
}

void VornLayerPlayerProfile::SetProfile(const net::UserProfile& profile) {
  const LevelProgress progress = LevelProgress::Of(profile.Level, profile.Exp);
  m_NameText->Text = engine::SafeName(profile.UserName);
  m_LevelText->Text = Format("{0}", profile.Level);
  // NextXp has no value when there is no further level to reach. The text then says so instead of
  // showing a pair of numbers.
  m_ExpText->Text = progress.NextXp ? Format("{0:n0}/{1:n0}", profile.Exp, *progress.NextXp)
                                    : data::LocalizeSystem::Get("MAX_EXP");
  m_ExpBar->SetFillAmount(progress.Ratio);
  const auto portrait = PortraitOf(m_ProfileSpriteArray, profile.Gender,
                                   "!!VornLayerPlayerProfile : out of length set image profile.");
  // If no portrait fits the gender, the first picture of the array takes its place.
  ShowSprite(*m_ProfileImage, portrait ? portrait : SpriteAt(m_ProfileSpriteArray, 0));
}

void VornLayerPlayerProfile::SetBehavior(int32_t rating) {
  const auto band = BandOf(rating);
  // Both the band and its art may be missing. The image then gets no sprite, but the text below
  // still shows the rating.
  const auto art = framework::LoadAsset<data::VornBehaviorRankObject>(band ? band->AssetPath : "");
  ShowSprite(*m_BehaviorImage, art ? art->SmallSprite : nullptr);
  m_BehaviorText->Text = Format("{0}%", rating);
}

void VornLayerPlayerProfile::SetScore(const net::UserScore& score) {
  m_WinrateText->SetPlainText(score.WinRate.empty() ? "-" : score.WinRate);
  m_kdaRatioText->Text = Format("{0}", score.Kda);
  m_mvpText->Text = AmountText(score.Mvp);
  m_matchCountText->Text = AmountText(score.MatchCount);
}

void VornLayerPlayerProfile::SetRank(const net::UserScore& score) {
  // Name and icon both use the tier that TierShown derives from the tier and the number of ranked
  // matches, not score.Tier itself, so the two agree.
  const int32_t shown = VornLeaderboardManager::TierShown(score.Tier, score.RankMatchCount);
  const auto tier = FindRankTier(shown);
  m_BattleRatingText->Text = score.MMR < 1 ? "-" : AmountText(score.MMR);
  m_RankTierText->Text = tier ? tier->Name : "";
  ShowSprite(*m_RankTierImage, VornLeaderboardManager::GetRankIcon(shown));
}

// Each favourite keeps its position in the list. If a class appears twice, the second position
// stays empty.
void VornLayerPlayerProfile::SetFavorite(const std::vector<int32_t>& weaponIds) {
  std::set<std::pair<int32_t, int32_t>> shown;
  // The images set the number of positions. Surplus weapons are ignored, and positions without a
  // weapon are hidden.
  for (std::size_t i = 0; i < m_ClassImages.size(); ++i) {
    const auto weapon = i < weaponIds.size() ? FindRow<data::Equipment>(weaponIds[i]) : nullptr;
    // The check of the weapon comes first, because its class and subclass form the key. For
    // weapons with the pairs (1,1), (1,1) and (2,1), the second insertion fails, so positions 0
    // and 2 are filled and position 1 is hidden.
    const bool isNew = weapon && shown.emplace(weapon->CharacterClassId, weapon->SubClass).second;
    const auto art = isNew ? ClassOfWeapon(weapon->Id) : nullptr;
    SetShown(m_ClassImages[i], bool(art));
    SetShown(m_SubClassImages[i], bool(art));
    if (!art) continue;
    ShowSprite(*m_ClassImages[i], art->BigClassIconWithBg);
    ShowSprite(*m_SubClassImages[i], SubClassSprite(*art, weapon->SubClass));
  }
}

}  // namespace ui

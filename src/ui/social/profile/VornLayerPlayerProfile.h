/*
 * Gives an owner a dialog that shows one player's profile. Data comes in through SetPlayerProfile,
 * which spreads it over the private setters. The request to open the behaviour rating goes out
 * through a callback, while closing is handled by the dialog itself.
 */
#pragma once

#include <vector>

#include "engine/reflect/List.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "ui/widgets/Pictures.h"

namespace engine {
class Label;
}
namespace net {
struct UserProfile;
struct UserScore;
}  // namespace net

namespace ui {

class CharacterPreview;

// The profile of a player: character, level, behaviour, results, rank and favourite classes.
class VornLayerPlayerProfile : public framework::ZarnBaseDialog {
 public:
  // Set by the owner. The dialog only forwards the request and does not know what is opened.
  engine::Callback<> OnOpenBehaviorRating;

  // Shows the profile in front of all other screens. It replaces everything of an earlier profile.
  void SetPlayerProfile(const net::UserProfile& profile);
  void OpenBehaviorRating() { OnOpenBehaviorRating(); }
  void OnCloseButtonPointerUp() { DialogHide(); }

  // Adds a change of the sort order to the base behaviour. SetPlayerProfile calls it before it
  // fills the widgets.
  void DialogShow() override;

  FIELDS(BASE(ZarnBaseDialog), m_Character, m_NameText, m_LevelText, m_ExpText, m_ExpBar,
         m_BehaviorImage, m_BehaviorText, m_WinrateText, m_kdaRatioText, m_mvpText,
         m_matchCountText, m_RankTierText, m_RankTierImage, m_BattleRatingText, m_ClassImages,
         m_SubClassImages, m_ProfileImage, m_ProfileSpriteArray)
  using Self = VornLayerPlayerProfile;
  OPERATIONS(&Self::OpenBehaviorRating, &Self::OnCloseButtonPointerUp)

 private:
  void SetProfile(const net::UserProfile& profile);
  void SetBehavior(int32_t rating);
  void SetScore(const net::UserScore& score);
  void SetRank(const net::UserScore& score);
  // The order of the ids decides the positions on the screen.
  void SetFavorite(const std::vector<int32_t>& weaponIds);

  // Created anew from gender and appearance as the last step of SetPlayerProfile.
  engine::Ref<CharacterPreview> m_Character;
  engine::Ref<engine::Label> m_NameText;
  engine::Ref<engine::Label> m_LevelText;
  engine::Ref<engine::Label> m_ExpText;
  engine::Ref<engine::Image> m_ExpBar;
  engine::Ref<engine::Image> m_BehaviorImage;
  engine::Ref<engine::Label> m_BehaviorText;
  engine::Ref<engine::Label> m_WinrateText;
  engine::Ref<engine::Label> m_kdaRatioText;
  engine::Ref<engine::Label> m_mvpText;
  engine::Ref<engine::Label> m_matchCountText;
  engine::Ref<engine::Label> m_RankTierText;
  engine::Ref<engine::Image> m_RankTierImage;
  engine::Ref<engine::Label> m_BattleRatingText;
  // These have one entry for each favourite class.
  std::vector<engine::Ref<engine::Image>> m_ClassImages;
  // Read with the same index as m_ClassImages, so it needs at least as many entries.
  std::vector<engine::Ref<engine::Image>> m_SubClassImages;
  engine::Ref<engine::Image> m_ProfileImage;
  // Portraits that are chosen by gender. The first one also serves when none fits.
  Sprites m_ProfileSpriteArray;
};

}  // namespace ui

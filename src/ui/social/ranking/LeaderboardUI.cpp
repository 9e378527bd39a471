/*
 * Writes the data of one player into the widgets of a leaderboard row, with the portrait set by a
 * separate call.
 */
#include "ui/social/ranking/LeaderboardUI.h"

#include "engine/reflect/Describe.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(LeaderboardUI, "Zarn.Vorn.Leaderboard.LeaderboardUI");

void LeaderboardUI::SetUpDetail(const Data& data) {
  m_PlayerNameText->Text = engine::SafeName(data.PlayerName);
  m_PlayerGuildText->Text = engine::SafeName(data.PlayerGuild);
  // A player without a guild gets no guild label at all.
  SetShown(m_PlayerGuildText, !data.PlayerGuild.empty());
  m_ScoreText->Text = data.Score;
  ShowSprite(m_RankingNumberIcon, data.RankingNumberSprite);
  // The number and its picture exclude each other: the number is visible only when there is no
  // sprite for the rank.
  SetShown(m_RankingNumberText, !data.RankingNumberSprite);
  m_RankingNumberText->Text = std::to_string(data.Ranking);
  ShowSprite(m_RankingIcon, data.PlayerRankingSprite);
  SetShown(m_SelfMark, data.IsSelf);
}

void LeaderboardUI::SetAvatarImage(int32_t gender) {
  // Genders count from 1 and the array from 0, so gender 2 takes entry 1.
  if (auto sprite = SpriteAt(m_AvatarSprites, gender - 1)) m_PlayerImage->Sprite = sprite;
}

}  // namespace ui

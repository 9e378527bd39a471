#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/Pictures.h"

namespace engine {
class Label;
}  // namespace engine

namespace ui {

// One row of the leaderboard.
class LeaderboardUI : public engine::Component {
 public:
  struct Data {
    int32_t PlayerId = 0;
    std::string PlayerName;
    std::string PlayerGuild;
    std::string Score;
    int32_t Ranking = 0;
    engine::Shared<engine::Sprite> PlayerRankingSprite;
    // If it is none, the rank is shown as a number.
    engine::Shared<engine::Sprite> RankingNumberSprite;
    bool IsSelf = false;
  };

  void SetUpDetail(const Data& data);
  // For a gender other than 1 or 2, the picture does not change.
  void SetAvatarImage(int32_t gender);

  FIELDS(m_PlayerImage, m_RankingNumberIcon, m_RankingIcon, m_ScoreText, m_PlayerNameText,
         m_PlayerGuildText, m_RankingNumberText, m_SelfMark, m_AvatarSprites)

 private:
  engine::Ref<engine::Image> m_PlayerImage;
  engine::Ref<engine::Image> m_RankingNumberIcon;
  engine::Ref<engine::Image> m_RankingIcon;
  engine::Ref<engine::Label> m_ScoreText;
  engine::Ref<engine::Label> m_PlayerNameText;
  engine::Ref<engine::Label> m_PlayerGuildText;
  engine::Ref<engine::Label> m_RankingNumberText;
  engine::Ref<engine::Object> m_SelfMark;
  Sprites m_AvatarSprites;
};

}  // namespace ui

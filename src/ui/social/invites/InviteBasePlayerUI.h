#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/Pictures.h"

namespace engine {
class Label;
}

namespace ui {

// Base of the rows on the invite board and of the cards for invitations: a player and a timer.
class InviteBasePlayerUI : public engine::Component {
 public:
  struct Player {
    int32_t UserId = 0;
    std::string Name;
    int32_t Gender = 0;
    int32_t Level = 0;
    int32_t Tier = 0;
    int32_t Mmr = 0;
    bool IsFriend = false;
  };

  int32_t Id() const { return m_Id; }
  void SetPlayerInformation(const Player& player);
  // Stops the timer.
  void Clear();

  FIELDS(m_PlayerIcon, m_PlayerLevel, m_PlayerName, m_PlayerRank, m_PlayerScore, m_PlayerFriend,
         m_CooldownInvite, m_GenderProfileSprites)

 protected:
  engine::Ref<engine::Image> m_CooldownInvite;
  bool m_IsCooldown = false;
  float m_CooldownConfig = 0;  // total seconds
  float m_Timer = 0;           // remaining seconds

 private:
  engine::Ref<engine::Image> m_PlayerIcon;
  engine::Ref<engine::Label> m_PlayerLevel;
  engine::Ref<engine::Label> m_PlayerName;
  engine::Ref<engine::Image> m_PlayerRank;
  engine::Ref<engine::Label> m_PlayerScore;
  engine::Ref<engine::Object> m_PlayerFriend;
  Sprites m_GenderProfileSprites;
  int32_t m_Id = 0;
};

}  // namespace ui

#pragma once

#include "battle/server/players/PlayerChannel.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/position/Position.h"

namespace net {
struct SkillCommandRequest;
}

namespace battle::server {

// The server's authority over the skills of players and bots. A client says which button it pressed
// and where it aims; skill, level and cooldown are the server's.
class SkillRequests : public engine::Tracked {
 public:
  explicit SkillRequests(const Roster& roster);

  // Uses a skill if the caster is ready for it, and tells the caster's perceivers with the seed of
  // its random draws. A target beyond the skill's reach counts as none.
  void SkillCommand(int32_t userId, net::EquipmentSubType subType, int32_t skillId,
                    net::Position direction, int32_t targetId, int32_t targetTypeId,
                    int32_t sequence, int32_t comboSequence);

 private:
  using Request = net::SkillCommandRequest;

  void OnSkillCommandRequest(const Request& request, const Player& sender);
  void OnSkillStartComboRequest(const Request& request, const Player& sender);
  void OnSkillCancelComboRequest(const Request& request, const Player& sender);
  void OnSkillChargeRequest(const Request& request, const Player& sender);
  void OnSkillCancelChargeRequest(const Request& request, const Player& sender);
  void OnSkillChangeDirectionRequest(const Request& request, const Player& sender);
  void BroadcastAim(PlayerChannel::MessageId id, const Request& request, const Player& sender,
                    net::Reliability reliability);

  const Roster& m_Roster;
  PlayerChannel m_GamePlay;
};

}  // namespace battle::server

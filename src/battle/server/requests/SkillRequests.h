#pragma once

#include <map>

#include "battle/server/players/PlayerChannel.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/position/Position.h"

namespace net {
struct SkillCommandRequest;
}
namespace battle {
struct SkillOrder;
}

namespace battle::server {

// Decides on every use of a skill by players and bots. A client sends only the button and the
// direction. The server determines skill, level and cooldown.
class SkillRequests : public engine::Tracked {
 public:
  explicit SkillRequests(const Roster& roster);

  // Uses the skill if the caster is ready, and sends it to everybody who perceives the caster,
  // together with the random seed. A refused use ends the charge of the skill.
  void SkillCommand(const SkillOrder& order);
  // Ends a charge.
  void ReleaseButtons(const Player& player);
  // Once a frame: every announced charge ends with a use or another announcement, whatever has
  // interrupted it.
  void AnnounceEndsOfCharges();

 private:
  using Request = net::SkillCommandRequest;

  void OnSkillCommandRequest(const Request& request, const Player& sender);
  void OnSkillStartComboRequest(const Request& request, const Player& sender);
  void OnSkillCancelComboRequest(const Request& request, const Player& sender);
  void OnSkillChargeRequest(const Request& request, const Player& sender);
  void OnSkillCancelChargeRequest(const Request& request, const Player& sender);
  void OnSkillChangeDirectionRequest(const Request& request, const Player& sender);
  // Does nothing unless this skill is being charged.
  void CancelCharge(int32_t skillId, const Player& caster);
  void BroadcastAim(PlayerChannel::MessageId id, const Request& request, const Player& sender,
                    net::Reliability reliability);

  const Roster& m_Roster;
  PlayerChannel m_GamePlay;
  std::map<int32_t, int32_t> m_AnnouncedCharges;  // the skill, by user id
};

}  // namespace battle::server

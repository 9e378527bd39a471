#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/math/Vector3.h"
#include "framework/core/ZarnSingleton.h"
#include "net/protocol/position/Position.h"

namespace data {
struct Skill;
struct SkillLevel;
}  // namespace data
namespace battle {
class VornActorBase;
class VornActorCharacter;
struct SkillOrder;
}  // namespace battle

namespace battle::server {

class Bot;

// Controls the simulated players of a match. It turns their decisions into the same operations as
// the requests of real players.
class VornBotManager : public framework::ZarnSingleton<VornBotManager> {
 public:
  // For a character that plays by itself on a client. Gets the index of the button and the target.
  engine::Callback<uint8_t, engine::Ref<VornActorBase>> OnAutoUseSkill;

  void SetCallbackSkill(engine::Callback<const SkillOrder&> command) {
    m_CallbackSkill = std::move(command);
  }
  void RegisterBot(VornActorCharacter& actor);
  int32_t GetCountBot() const { return int32_t(m_BotList.size()); }
  // Never returns the same name twice, nor one that a player has in any letter case.
  std::string GetRandomName();
  void KeepForPlayer(const std::string& name);
  // Calls the function with the user id of each bot.
  void DropPosition(const std::function<void(int32_t)>& actionDrop);
  // Makes the bots act. On the server they also gain a level now and then.
  void StartBot(bool isClient);
  void StopBot();
  // Handler for the zone's OnStartShirnk. Gets the centre and the diameter of the circle that the
  // bots walk to.
  void SetConditionSafeZone(engine::Vector3 pivot, float diameter);

  void Init() override;

 private:
  void OnMove(int32_t userId, engine::Vector2 direction);
  void OnUseSkill(Bot& bot, VornActorBase& target, const data::Skill& skill,
                  const data::SkillLevel& level);
  void OnTriggerTakeDamage(Bot& bot, engine::Ref<VornActorBase> caster);
  void OnDead(engine::Ref<VornActorBase> actor, engine::Ref<VornActorBase> killer);
  engine::Routine BotLevelUp(float period);

  std::vector<std::string> m_BotNameList;
  std::vector<engine::Ref<Bot>> m_BotList;
  engine::Callback<const SkillOrder&> m_CallbackSkill;
  bool m_IsClient = false;
};

}  // namespace battle::server

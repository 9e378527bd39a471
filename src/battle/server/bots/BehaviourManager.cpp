/*
 * Chooses what a bot does next: fighting comes first, then survival, the zone and random movement,
 * with a short standby if none applies.
 */
#include "battle/server/bots/BehaviourManager.h"

#include "battle/server/bots/Bot.h"
#include "engine/reflect/Describe.h"

namespace battle::server {

REGISTER_CLASS(BehaviourManager, "Zarn.Vorn.Bot.BehaviourManager");

namespace {

constexpr float WaitTime = 0.2F;  // seconds, if no behaviour applies

}  // namespace

void BehaviourManager::Init() {
  GetObject().KeepAcrossScenes();
}

void BehaviourManager::RunBehaviour(Bot& bot) {
  // The fold over || stops at the first behaviour that returns true, so the order of arguments is
  // the order of priority.
  const auto run = [&](auto&... behaviours) { return (behaviours.RunProcessing(bot) || ...); };
  const bool isFightingBoss = bot.BehaviourState == EBehaviourState::FightBoss;
  if (isFightingBoss ? run(m_AttackingBoss) : run(m_AttackingPlayer)) return;
  if (run(m_Survive, m_KeepingZone, m_TargetingZone, m_MovingRandom)) return;
  bot.Standby(WaitTime);
}

}  // namespace battle::server

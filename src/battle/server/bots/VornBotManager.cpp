/*
 * Connects bots to the match: BehaviourManager makes their decisions, and this object carries out
 * the resulting movement and skills. RegisterBot wires up a character and lists it; StartBot
 * starts those listed at that moment, so registration comes first. Directions go to the
 * NavigationSystem, and skills leave as orders through the callback and through OnAutoUseSkill.
 * The list of bots underlies counting, starting, stopping and levelling, and a death takes the bot
 * off it.
 */
#include "battle/server/bots/VornBotManager.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/monsters/SkillActions.h"
#include "battle/server/bots/BehaviourManager.h"
#include "battle/server/bots/Bot.h"
#include "battle/server/bots/BotNames.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/movement/NavigationSystem.h"
#include "data/config/GameConfigModel.h"
#include "data/masterdata/DatabaseSystem.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"

namespace battle::server {

using framework::ZarnFramework;

REGISTER_CLASS(VornBotManager, "Zarn.Vorn.Bot.VornBotManager");

void VornBotManager::Init() {
  GetObject().KeepAcrossScenes();
  m_BotNameList.assign(std::begin(BotNames), std::end(BotNames));
}

void VornBotManager::RegisterBot(VornActorCharacter& actor) {
  const Ref<Bot> bot = actor.GetObject().GetOrAddComponent<Bot>();
  bot->Init(actor, EBehaviourState::Standard);
  bot->OnIdle = {&BehaviourManager::I(), &BehaviourManager::RunBehaviour};
  bot->OnMove = {this, &VornBotManager::OnMove};
  bot->OnUseSkill = {this, &VornBotManager::OnUseSkill};
  bot->OnTriggerTakeDamage = {this, &VornBotManager::OnTriggerTakeDamage};
  // Other listeners can share OnDead, so this takes away just the manager's own handler. Without
  // it, a repeated registration would handle a death twice.
  actor.OnDead.RemoveAll(this);
  actor.OnDead.Add(this, &VornBotManager::OnDead);
  // Also drops entries whose object no longer exists, as the manager outlives a scene.
  std::erase_if(m_BotList, [&](const Ref<Bot>& known) { return !known || known == bot; });
  m_BotList.push_back(bot);
}

std::string VornBotManager::GetRandomName() {
  if (m_BotNameList.empty()) return "Bot " + std::to_string(GetCountBot());
  const auto pick = m_BotNameList.begin() +
                    engine::Local<engine::Random>().NextInt(0, int32_t(m_BotNameList.size()));
  std::string name = std::move(*pick);
  m_BotNameList.erase(pick);
  return name;
}

void VornBotManager::KeepForPlayer(const std::string& name) {
  // Names already given to bots are not taken back, so a player's name has to be reserved before
  // the draw.
  std::erase_if(m_BotNameList,
                [&](const std::string& known) { return engine::EqualsIgnoreCase(known, name); });
}

void VornBotManager::DropPosition(const std::function<void(int32_t)>& actionDrop) {
  // The loop runs on the list itself, so the function must not register or kill a bot.
  for (const Ref<Bot>& bot : m_BotList) {
    if (bot) actionDrop(bot->Actor().UID());
  }
}

void VornBotManager::StartBot(bool isClient) {
  m_IsClient = isClient;
  // A copy, because a decision can kill another bot.
  for (const Ref<Bot>& bot : std::vector(m_BotList)) {
    if (bot && !bot->Actor().GetIsDead()) bot->StartAI();
  }
  if (framework::IsServer())
    StartRoutine(BotLevelUp(float(data::GameConfigModel::I().BotLevelUpPeriod)));
}

void VornBotManager::StopBot() {
  for (const Ref<Bot>& bot : m_BotList) {
    if (bot) bot->StopAI();
  }
}

void VornBotManager::SetConditionSafeZone(Vector3 pivot, float diameter) {
  BehaviourManager::I().SetConditionSafeZone(pivot, diameter);
}

void VornBotManager::OnMove(int32_t userId, engine::Vector2 direction) {
  NavigationSystem& navigation = *ZarnFramework::GetSystem<NavigationSystem>();
  if (m_IsClient) {
    navigation.NavigateDirection(direction.x, direction.y, true);
  } else {
    navigation.MoveActor(userId, direction, true);
  }
}

void VornBotManager::OnUseSkill(Bot& bot, VornActorBase& target, const data::Skill& skill,
                                const data::SkillLevel& level) {
  VornActorCharacter& actor = bot.Actor();
  actor.ActorSkill().CheckComboActiveTime(skill.Sequence);
  const SkillSequence step = actor.ActorSkill().GetSkillSequence(skill.Sequence);
  const ActorRef aimedAt = &target;
  if (m_CallbackSkill) {
    // The skill id comes from the combo's current step, while the drawn row supplies the sequence
    // and the aim.
    m_CallbackSkill({.UserId = actor.UID(),
                     .SkillId = step.SkillId,
                     .Sequence = skill.Sequence,
                     .ComboSequence = step.ComboSequence,
                     .Target = aimedAt,
                     .Direction = net::Position(AimAt(actor, target, skill, level))});
  }
  // Sequences count from 1 and buttons from 0: sequence 3 is button 2.
  OnAutoUseSkill(uint8_t(skill.Sequence - 1), aimedAt);
}

void VornBotManager::OnTriggerTakeDamage(Bot& bot, ActorRef caster) {
  const MonsterRef monster = caster->AsMonster();
  if (monster && monster->MonsterType != data::CharacterMonsterType::Boss) return;
  const EBehaviourState wanted = monster ? EBehaviourState::FightBoss : EBehaviourState::Standard;
  // Just a change of state interrupts the bot. A first hit by a boss makes it decide anew; further
  // hits by the boss let the present walk go on.
  if (std::exchange(bot.BehaviourState, wanted) == wanted) return;
  // The bot makes a new decision after the hit, if it survives.
  bot.StopMove();
  bot.Standby(0);
}

void VornBotManager::OnDead(ActorRef actor, ActorRef) {
  actor->OnDead.RemoveAll(this);
  const Ref<Bot> bot = actor->GetObject().GetComponent<Bot>();
  if (!bot || std::erase(m_BotList, bot) == 0) {
    return engine::LogError("Remove bot fail!!! no uid : " + std::to_string(actor->UID()));
  }
  // CloseAI needs the Bot still in place, because it ends the walk and the subscription to the
  // character's damage.
  bot->CloseAI();
  bot->Destroy();
}

engine::Routine VornBotManager::BotLevelUp(float period) {
  const auto levels =
      ZarnFramework::GetSystem<data::DatabaseSystem>()->GetMasterDataDict<data::LevelUp>();
  // Each round grants the experience for one level: that of level 2 after one period, that of
  // level 3 after two. The rounds end at the first level without a row.
  for (int32_t level = 2; levels && levels.Contains(level); ++level) {
    co_await engine::Seconds(period);
    for (const Ref<Bot>& bot : std::vector(m_BotList)) {
      if (!bot || bot->Actor().GetIsIncapacitated() || bot->Actor().GetIsDead()) continue;
      CombatSystem::I().PerformApplyExperience(&bot->Actor(), float(levels[level]->ExpDif));
    }
  }
}

}  // namespace battle::server

/*
 * Turns the events of tutorial steps into changes of the offline match. Where the battle code
 * expects network records, the handlers fill them from the event and pass them on directly. The
 * constructor registers for the events and also protects each loaded character that is not an
 * enemy from death. Between events, only the looping target marker is remembered here.
 */
#include "tutorial/match/TutorialCast.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "presentation/effects/ParticleEffect.h"
#include "presentation/effects/ParticleEffectManager.h"
#include "tutorial/offline/OfflineSession.h"

namespace tutorial {

using framework::ZarnCharacterType;

namespace {

// Enemies are spawned with this party number, and all other characters with LocalActors::OwnParty.
constexpr int32_t RivalParty = 2;

engine::Ref<presentation::ParticleEffect> PlayAt(const char* name, engine::Vector3 position,
                                                 bool isLoop) {
  const auto effect = presentation::ParticleEffectManager::GetParticleEffect(
      presentation::ParticleEffectType::Effect, name, isLoop);
  // The effect can be none, and the caller then gets none as well.
  if (effect) effect->SetPosition(position);
  return effect;
}

}  // namespace

TutorialCast::TutorialCast(OfflineSession& session) : m_Session(session) {
  // Added before the events are registered, so it also covers the characters that those events
  // spawn. The lambda refers to the session, which must therefore outlive it.
  session.Characters.OnLoaded.Add(this, [&session](battle::VornActorCharacter& actor) {
    if (actor.CharacterType != ZarnCharacterType::Enemy)
      session.Actors.PreventActorFromDeath(actor);
  });
  framework::ZarnDomainEventSystem::RegisterDomainEventHandler(this);
}

void TutorialCast::Handle(const SpawnCharacterEvent& event) {
  net::UserData user;
  user.UserId = event.UserId;
  user.UserName = data::LocalizeSystem::Get(event.NameKey);
  user.Gender = uint8_t(event.Gender);
  user.Appearance = engine::New<net::UserAppearance>();
  user.Appearance->Set(&net::ClassAppearance::HairStyleId, event.HairStyleId);
  user.Appearance->Set(&net::ClassAppearance::HairColorId, event.HairColorId);
  const bool isEnemy = event.CharacterType == ZarnCharacterType::Enemy;
  if (!isEnemy) {
    // The list is copied, extended and set again before the spawn, so the character already
    // belongs to the party when it is created. A party of 1 and 2 with the new user 7 becomes 1,
    // 2, 7. Enemies are left out of it.
    std::vector<int32_t> party = m_Session.Actors.Party();
    party.push_back(user.UserId);
    m_Session.Characters.SetParty(party);
  }
  m_Session.Actors.SpawnCharacter(user, {event.WeaponId, event.Position, event.Angle,
                                         isEnemy ? RivalParty : LocalActors::OwnParty});
  // The landing is shown only if the character can be found right after the spawn call.
  if (const auto actor = battle::FindCharacter(user.UserId)) ShowActorLanding(*actor);
}

void TutorialCast::Handle(const SpawnMonsterEvent& event) {
  // The settings need the monster itself, so they wait for the callback. It holds a copy of the
  // event and does not depend on how long the original lives.
  m_Session.Actors.SpawnMonster(event.MonsterUid, event.MonsterId, event.SpawnPoint, event.Angle,
                                [event](battle::VornActorMonster& monster) {
                                  monster.IsTargetable = event.IsTargetable;
                                  monster.ActorStatistics().IsSpar = event.IsInvincible;
                                  // Without a behaviour in the event, the monster keeps the one it
                                  // has.
                                  if (event.MonsterBehaviour)
                                    monster.SetMonsterBehavior(event.MonsterBehaviour);
                                });
}

void TutorialCast::Handle(const SpawnRewardEvent& event) {
  LocalCommands::Spawn(event.ObjectType, event.ID, event.Quantity, event.Position);
}

void TutorialCast::Handle(const SetTargetEvent& event) {
  // The former marker is returned whether the target is set or removed, so no two looping markers
  // are shown by this class at once.
  if (const auto former = std::exchange(m_TargetEffect, nullptr)) former->Return();
  // Setting a target loops P_Pointing, which is kept so that the next event can return it.
  // Removing one plays P_Pointing_out without a loop, and that effect is not kept.
  const auto effect =
      PlayAt(event.IsSet ? "P_Pointing" : "P_Pointing_out", event.Position, event.IsSet);
  if (event.IsSet) m_TargetEffect = effect;
}

void TutorialCast::Handle(const ChangeClassEvent& event) {
  net::ChangeClassBroadcast change;
  change.UserId = event.UserId;
  change.WeaponId = event.WeaponId;
  // The record goes straight to the handler for class change broadcasts, so the change takes the
  // same path as one from the network.
  m_Session.Characters.OnChangeClassBroadcast(change);
}

void TutorialCast::Handle(const AirdropNotificationEvent& event) {
  const auto notice = engine::New<net::NotificationAirdropBroadcast>();
  notice->ID = event.ID;
  notice->TimeLeft = event.TimeLeft;
  notice->Position = engine::New<net::Position>(event.Position);
  // The spawn manager gets the notice through its broadcast handler, with nothing sent over the
  // network.
  battle::client::VornSpawnManager::I().OnNotificationAirdropBroadcast(notice);
}

}  // namespace tutorial

/*
 * Tracks which characters stand inside a circular area and reports entries and exits to
 * VornAreaEffectSystem, which applies the effects. On the server OnUpdate first releases visitors
 * who left and then, on this area's turn, admits new ones; on a client it only switches the
 * particles. ActorEntering holds the visitors: those who walked in are affected, while those sent
 * by a portal wait in it unaffected.
 */
#include "battle/skills/areas/AreaEffect.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/skills/areas/VornAreaEffectSystem.h"
#include "data/config/GameConfigModel.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {

REGISTER_RECORD(AreaEffectValue);
REGISTER_RECORD(AreaEffectInfo);
REGISTER_CLASS(AreaEffect, "Zarn.Vorn.AreaEffect.AreaEffect");

std::string AreaEffectValue::EffectCode() const {
  return "AFX_" + engine::EnumText(EffectKey);
}

void AreaEffect::OnStart() {
  m_Partition = std::max(m_Partition, 1);
  // Spreads the checks over the frames. With m_Partition 2 the first three areas get the offsets
  // 0, 1 and 0.
  m_Offset = int32_t(VornAreaEffectSystem::I().Areas().size()) % m_Partition;
  VornAreaEffectSystem::I().Register(*this);
}

void AreaEffect::OnUpdate() {
  float& secondsLeft = Info.AreaActiveTime;
  if (secondsLeft != -1 && secondsLeft <= 0) return;
  const bool isItsTurn = engine::Time::Frame() % m_Partition == m_Offset;
  if (framework::IsServer()) {
    ReleaseLeavers();
    if (isItsTurn) AdmitNewcomers();
  } else if (isItsTurn) {
    UpdateParticle();
  }
  if (secondsLeft == -1) return;
  // The clamp keeps the time from becoming negative, where -1 would mean no limit and the test for
  // 0 below would not match.
  secondsLeft = std::max(secondsLeft - engine::Time::Delta(), 0.0f);
  if (secondsLeft == 0) GetObject().SetActive(false);
}

void AreaEffect::OnDisable() {
  if (!VornAreaEffectSystem::Existing()) return;
  // The list is emptied before the exits are reported, so code called by them finds no visitor
  // here.
  for (const Visitor& visitor : std::exchange(ActorEntering, {})) TriggerExit(visitor);
  ShowParticle(false);
}

bool AreaEffect::Covers(const VornActorBase& actor, float radius) const {
  return (actor.Position() - GetObject().Position()).XZ().LengthSquared() <= radius * radius;
}

bool AreaEffect::Holds(const VornActorBase& actor) const {
  return std::ranges::any_of(ActorEntering,
                             [&](const Visitor& visitor) { return visitor.Actor.Get() == &actor; });
}

void AreaEffect::Receive(VornActorBase& actor) {
  if (!Holds(actor)) ActorEntering.push_back({&actor, actor.UID(), false});
}

void AreaEffect::ReleaseLeavers() {
  // Goes backwards so that erasing an entry does not shift those still to be checked.
  for (std::size_t i = ActorEntering.size(); i-- > 0;) {
    const Visitor visitor = ActorEntering[i];
    const VornActorBase* actor = visitor.Actor.GetActive();
    // A portal's traveller is listed here before it arrives, so distance does not count until its
    // warp is over.
    const bool isOnItsWay = actor && !visitor.IsAffected && actor->Dynamic().IsWarping;
    if (isOnItsWay || (actor && IsStanding(*actor) && Covers(*actor, AreaEffectRadius))) continue;
    ActorEntering.erase(ActorEntering.begin() + std::ptrdiff_t(i));
    TriggerExit(visitor);
  }
}

void AreaEffect::AdmitNewcomers() {
  if (Info.Target == net::ZarnAreaEffectTarget::Monsters) return;  // only characters are checked
  const Vector3 centre = GetObject().Position();
  for (const auto& [character, place] : VornAreaEffectSystem::I().CharacterPlaces()) {
    if ((place - centre.XZ()).LengthSquared() > AreaEffectRadius * AreaEffectRadius) continue;
    if (character && IsStanding(*character) && !Holds(*character)) TriggerEnter(*character);
  }
}

void AreaEffect::TriggerEnter(VornActorBase& actor) {
  ActorEntering.push_back({&actor, actor.UID(), true});
  VornAreaEffectSystem::I().EnterArea(*this, actor);
}

void AreaEffect::TriggerExit(const Visitor& visitor) {
  // A visitor that was only received was not counted by EnterArea, so its exit must not be counted
  // either.
  if (visitor.IsAffected)
    VornAreaEffectSystem::I().ExitArea(*this, visitor.Uid, visitor.Actor.Get());
}

void AreaEffect::UpdateParticle() {
  const CharacterRef followed = FindCharacter(VornAreaEffectSystem::I().TargetActor());
  if (followed) ShowParticle(Covers(*followed, 2 * data::GameConfigModel::I().ZoomMaxYBl));
}

void AreaEffect::ShowParticle(bool isShown) {
  if (std::exchange(m_IsRender, isShown) != isShown)
    VornAreaEffectSystem::I().OnAreaInSight(*this, isShown);
}

}  // namespace battle

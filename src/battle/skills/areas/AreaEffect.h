#pragma once

#include <string>
#include <vector>

#include "battle/skills/ActorLife.h"
#include "engine/core/Component.h"
#include "net/protocol/map/AreaEffectRecords.h"

namespace battle {

class AreaEffect;

// One effect of an area. For a status, the skill has the code "AFX_" followed by the name of the
// key.
struct AreaEffectValue {
  net::ZarnAreaEffectValue EffectKey = net::ZarnAreaEffectValue::None;
  net::EffectValueType EffectValueType = net::EffectValueType::Percent;
  float EffectValue = 0;  // strength; for a teleport, delay in seconds
  // -1 lasts as long as the actor is inside; otherwise the effect is repeated.
  float EffectDuration = -1;
  float EffectChance = 1;
  float EffectRefreshTime = 3;  // seconds
  FIELDS(EffectKey, EffectValueType, EffectValue, EffectDuration, EffectChance, EffectRefreshTime)

  std::string EffectCode() const;
};

struct AreaEffectInfo {
  float AreaActiveTime = -1;  // seconds left; -1: no limit
  net::ZarnAreaEffect EffectKey = net::ZarnAreaEffect::None;
  net::ZarnAreaEffectTarget Target = net::ZarnAreaEffectTarget::Players;
  std::vector<AreaEffectValue> EffectValues;
  std::vector<engine::Ref<AreaEffect>> AreaConnect;  // destinations of a portal
  FIELDS(AreaActiveTime, EffectKey, Target, EffectValues, AreaConnect)
};

// A circle on the map that affects the characters inside: a swamp, a speed plate, a portal. On the
// battle server it detects who enters and leaves. On a client it detects whether the followed
// character is near enough to see its particles.
class AreaEffect : public engine::Component {
 public:
  AreaEffectInfo Info;
  std::string ParticleName;
  float AreaEffectRadius = 2.5f;
  int32_t m_Partition = 2;  // it checks once in this many frames
  FIELDS(Info, ParticleName, AreaEffectRadius, m_Partition)

  bool Covers(const VornActorBase& actor, float radius) const;
  bool Holds(const VornActorBase& actor) const;
  // Call it for an actor that a portal sends here. This area does not affect the actor until it has
  // left once.
  void Receive(VornActorBase& actor);

  void OnStart() override;
  void OnUpdate() override;
  void OnDisable() override;

 private:
  struct Visitor {
    ActorLife Actor;
    int32_t Uid = 0;
    bool IsAffected = false;
  };

  void ReleaseLeavers();
  void AdmitNewcomers();
  void TriggerEnter(VornActorBase& actor);
  void TriggerExit(const Visitor& visitor);
  void UpdateParticle();
  void ShowParticle(bool isShown);

  std::vector<Visitor> ActorEntering;
  int32_t m_Offset = 0;
  bool m_IsRender = false;
};

}  // namespace battle

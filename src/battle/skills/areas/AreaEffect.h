#pragma once

#include <string>
#include <vector>

#include "battle/skills/ActorLife.h"
#include "engine/core/Component.h"
#include "net/protocol/map/AreaEffectRecords.h"

namespace battle {

class AreaEffect;

// One thing that an area does. A status is that of the skill whose code is "AFX_" and the key's
// name.
struct AreaEffectValue {
  net::ZarnAreaEffectValue EffectKey = net::ZarnAreaEffectValue::None;
  net::EffectValueType EffectValueType = net::EffectValueType::Percent;
  float EffectValue = 0;      // The strength, or a teleport's delay in seconds.
  float EffectDuration = -1;  // -1 lasts while inside; any other is applied anew on a timer
  float EffectChance = 1;
  float EffectRefreshTime = 3;  // seconds
  FIELDS(EffectKey, EffectValueType, EffectValue, EffectDuration, EffectChance, EffectRefreshTime)

  std::string EffectCode() const;
};

struct AreaEffectInfo {
  float AreaActiveTime = -1;  // seconds left; -1 without end
  net::ZarnAreaEffect EffectKey = net::ZarnAreaEffect::None;
  net::ZarnAreaEffectTarget Target = net::ZarnAreaEffectTarget::Players;
  std::vector<AreaEffectValue> EffectValues;
  std::vector<engine::Ref<AreaEffect>> AreaConnect;  // where a portal leads
  FIELDS(AreaActiveTime, EffectKey, Target, EffectValues, AreaConnect)
};

// A circle on the map that does something to the characters in it: a swamp, a speed plate, a
// portal. On the battle server it notices who enters and leaves; on a client, whether the followed
// character is near enough to see its particle.
class AreaEffect : public engine::Component {
 public:
  AreaEffectInfo Info;
  std::string ParticleName;
  float AreaEffectRadius = 2.5f;
  int32_t m_Partition = 2;  // it looks once in so many frames
  FIELDS(Info, ParticleName, AreaEffectRadius, m_Partition)

  bool Holds(const VornActorBase& actor) const;
  // For an actor that a portal sends here: it is inside without effect until it has left once.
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

  bool Covers(const VornActorBase& actor, float radius) const;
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

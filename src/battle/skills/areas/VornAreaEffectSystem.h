#pragma once

#include <vector>

#include "battle/skills/areas/AreaEffect.h"
#include "engine/core/Event.h"
#include "engine/math/Vector3.h"
#include "framework/core/ZarnSingleton.h"

namespace battle {

// Starts and ends the effects of areas on the map. The battle server decides and informs those who
// see the actor. Clients apply what they receive.
class VornAreaEffectSystem : public framework::ZarnSingleton<VornAreaEffectSystem> {
 public:
  struct CharacterPlace {
    engine::Ref<VornActorBase> Character;
    engine::Vector2 Place;
  };

  void Init() override;
  void Register(AreaEffect& area);
  // The positions of the active characters in this frame, gathered once for all areas.
  const std::vector<CharacterPlace>& CharacterPlaces();
  // All areas of the loaded map.
  const std::vector<engine::Ref<AreaEffect>>& Areas() const { return m_Areas; }

  // Battle server. Several areas of one kind act as one: the first one entered determines the
  // values, and leaving the last one ends the effect. The actor of an exit is null if it has left
  // the match.
  void EnterArea(AreaEffect& area, VornActorBase& actor);
  void ExitArea(AreaEffect& area, int32_t uid, VornActorBase* actor);
  // To be sent to all who perceive the actor.
  engine::Event<VornActorBase&, const net::EnterAreaEffectResponse&> OnEnterArea;
  engine::Event<VornActorBase&, const net::ExitAreaEffectResponse&> OnExitArea;

  // Client. Areas near the character with this id show their particles.
  void SetTargetActor(int32_t uid) { m_TargetActor = uid; }
  int32_t TargetActor() const { return m_TargetActor; }
  // Call it for an actor that comes into view, because only those who saw it enter were informed.
  void ShowAreasOf(VornActorBase& actor);
  void OnEnterAreaResponse(const net::EnterAreaEffectResponse& response);
  void OnExitAreaResponse(const net::ExitAreaEffectResponse& response);
  engine::Event<AreaEffect&, bool> OnAreaInSight;
  engine::Event<VornActorBase&, net::ZarnAreaEffect, bool> OnActorInArea;

 private:
  // The presence of one actor in the areas of one kind.
  struct Stay {
    int32_t Uid = 0;
    net::ZarnAreaEffect Kind = {};
    int32_t AreaCount = 0;
    std::vector<AreaEffectValue> Values;
    std::vector<engine::RoutineHandle> Repeaters;
  };

  Stay* FindStay(int32_t uid, net::ZarnAreaEffect kind);
  void ApplyActorEffect(VornActorBase& actor, AreaEffect& area, const AreaEffectValue& value);
  void SetStatus(VornActorBase& actor, net::ZarnAreaEffect kind, const AreaEffectValue& value);
  engine::Routine Repeat(ActorLife actor, net::ZarnAreaEffect kind, AreaEffectValue value);
  void SetWarp(VornActorBase& actor, AreaEffect& area, const AreaEffectValue& value);
  engine::Routine DoWarpTo(ActorLife traveller, engine::Vector3 position, float delay);
  void SendRequest(VornActorBase& actor, net::ZarnAreaEffect kind,
                   engine::Shared<net::ValueResponse> value);

  std::vector<engine::Ref<AreaEffect>> m_Areas;
  std::vector<Stay> m_Stays;
  std::vector<CharacterPlace> m_Places;
  int64_t m_PlacesFrame = -1;
  int32_t m_TargetActor = -1;
};

}  // namespace battle

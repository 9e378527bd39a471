#pragma once

#include "battle/actors/BodyDresser.h"
#include "framework/core/ZarnBaseSystem.h"
#include "presentation/actors/baking/BodyBaker.h"
#include "presentation/actors/dressing/LiveEdits.h"
#include "presentation/actors/dressing/LookCatalogue.h"

namespace presentation {

class BodyLoadQueue;

// The service that gives actors their bodies. It makes itself VornActorSystem's dresser, except on
// the battle server.
class ActorDresser : public framework::ZarnBaseSystem, public battle::BodyDresser {
 public:
  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;
  void Shutdown() override;

  void Prepare(battle::VornActorBase& actor,
               const engine::Shared<data::VornActorBaseObject>& asset) override;
  void Strip(battle::VornActorBase& actor) override;
  void Dress(battle::VornActorBase& actor, const engine::Shared<data::VornActorBaseObject>& asset,
             battle::ActorLoad order) override;
  void Release(battle::VornActorBase& actor) override;
  battle::AppearanceEditor& Editor() override { return m_Edits; }

  bool IsLoading() const override;
  void ResetActorLoadRoutine() override;
  // The new quality reaches each body with its next bake.
  void UpdateQualityLevel() override;

 private:
  LookCatalogue m_Catalogue;
  BodyBaker m_Baker;
  LiveEdits m_Edits{m_Catalogue, m_Baker};
  engine::Ref<BodyLoadQueue> m_Queue;
};

}  // namespace presentation

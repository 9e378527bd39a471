/*
 * Adds the components that show battle effects to its own object when the service starts.
 */
#include "presentation/effects/BattleEffectSystem.h"

#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "presentation/effects/AreaParticles.h"
#include "presentation/effects/SkillParticles.h"
#include "presentation/effects/VornStatusEffectManager.h"

namespace presentation {

REGISTER_CLASS(BattleEffectSystem, "Zarn.Vorn.Effect.BattleEffectSystem");

void BattleEffectSystem::Init(engine::Shared<framework::ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  // The base class is initialised on the server too. Only the visible part is left out.
  if (framework::IsServer()) return;
  // Reuses components that are already there, so effects are not shown twice.
  GetObject().GetOrAddComponent<SkillParticles>();
  GetObject().GetOrAddComponent<VornStatusEffectManager>();
  GetObject().GetOrAddComponent<AreaParticles>();
}

}  // namespace presentation

/*
 * Waits for the object pool and the skills of all playable weapons, then creates the match and
 * updates it every frame until the layer is destroyed.
 */
#include "battle/server/VornControllerBattleGround.h"

#include "battle/server/ServerMatch.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/world/zone/VornPlayzoneSystemServer.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "framework/resources/VornObjectPoolingPreloader.h"

namespace battle::server {

REGISTER_CLASS(VornControllerBattleGround,
               "Zarn.Vorn.Controller.BattleGround.Server.VornControllerBattleGround");

// Defined here because std::unique_ptr needs the complete ServerMatch to destroy it, and the
// header only declares that class.
VornControllerBattleGround::VornControllerBattleGround() = default;
VornControllerBattleGround::~VornControllerBattleGround() = default;

engine::Ref<ServerMatch> VornControllerBattleGround::Match() const {
  return m_Match.get();
}

// All tables are loaded here, because the first layer does not continue without them.
engine::Routine VornControllerBattleGround::Initialize() {
  co_await engine::Until([this] { return m_ObjectPoolPreloader->IsDone; });
  co_await VornSkillManager::ReserveSkill(PlayableWeapons().All());
  m_Match = std::make_unique<ServerMatch>(*this, PlayZoneSystem);
}

void VornControllerBattleGround::OnLateUpdate() {
  if (m_Match) m_Match->Update(engine::Time::Delta());
}

void VornControllerBattleGround::OnDestroy() {
  // Routines of the match run on this layer and use its parts, so they stop before it goes.
  StopAllRoutines();
  m_Match = nullptr;
  ZarnBaseLayer::OnDestroy();
}

}  // namespace battle::server

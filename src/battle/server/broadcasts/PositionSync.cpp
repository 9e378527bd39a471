/*
 * Turns steering into regular position broadcasts. OnActorSteered stores the latest direction in
 * the user's Walker and starts a routine unless one is running. The routine reads the same Walker
 * in each round, so a new direction needs no restart, and a zero direction ends it with a last
 * report. Report updates the user's data and the grid and then broadcasts.
 */
#include "battle/server/broadcasts/PositionSync.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battle/world/movement/NavigationSystem.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "net/protocol/Managers.h"

namespace battle::server {

using engine::Vector2;
using framework::ZarnFramework;

REGISTER_CLASS(PositionSync, "Zarn.Vorn.Navigation.PositionSync");

namespace {

constexpr float LeastInputSquared = 0.001F;

}  // namespace

void PositionSync::Init(Shared<framework::ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "PositionSync";
  m_NavigationServerManager = net::ManagerOf<net::Navigation::ServerManager>();
  if (!m_NavigationServerManager) return;
  m_MapSystem = ZarnFramework::GetSystem<VornMapSystem>();
  m_MoveCommand.UserPosition = engine::New<net::Position>();
  m_MoveCommand.Direction = engine::New<net::Position>();
  ZarnFramework::GetSystem<NavigationSystem>()->OnActorSteered.Add(this,
                                                                   &PositionSync::OnActorSteered);
}

void PositionSync::OnActorSteered(int32_t userId, Vector2 direction, bool isServerForceMove) {
  Walker& walker = m_Walkers[userId];
  walker.Input = direction;
  walker.IsServerForceMove = isServerForceMove;
  if (!walker.Sync.IsRunning()) walker.Sync = StartRoutine(DoSyncPosition(userId));
}

engine::Routine PositionSync::DoSyncPosition(int32_t userId) {
  // The reference stays valid across the waits, because an unordered_map keeps its elements in
  // place when it grows. An entry must not be erased while its routine runs.
  const Walker& walker = m_Walkers[userId];
  while (const CharacterRef actor = FindCharacter(userId)) {
    if (walker.Input.LengthSquared() <= LeastInputSquared || actor->GetIsDead()) {
      // No later report would make up for the loss of this one, so it is sent reliably. A lost one
      // below is replaced 0.1 s later.
      Report(*actor, Vector2::Zero, true, net::Reliability::ReliableOrdered);
      break;
    }
    Report(*actor, walker.Input, walker.IsServerForceMove, net::Reliability::UnreliableSequenced);
    co_await engine::Seconds(SyncRate);
  }
}

void PositionSync::Report(VornActorCharacter& actor, Vector2 direction, bool isServerForceMove,
                          net::Reliability reliability) {
  const net::Position position(actor.Position());
  *actor.UserDetail->UserPosition = position;
  actor.UserDetail->Angle = actor.GetObject().EulerAngles().y;
  // The grid has to know the new place before the broadcast picks its receivers by area.
  m_MapSystem->UpdateActorPosition(actor.UID(), position);

  m_MoveCommand.UserId = actor.UID();
  *m_MoveCommand.UserPosition = position;
  *m_MoveCommand.Direction = {direction.x, direction.y};
  m_MoveCommand.IsServerForceMove = isServerForceMove;
  m_MapSystem->BroadcastDataInTheArea(
      *m_NavigationServerManager, net::Navigation::MessageId::MoveCommandBroadcast, m_MoveCommand,
      actor.UID(), framework::ObjectType::Character, {}, reliability);
}

}  // namespace battle::server

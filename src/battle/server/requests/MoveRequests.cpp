#include "battle/server/requests/MoveRequests.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/world/Managers.h"
#include "battle/world/movement/NavigationSystem.h"
#include "data/cache/VornUserCache.h"
#include "engine/reflect/Describe.h"

namespace battle::server {

REGISTER_CLASS(MoveRequests, "Zarn.Vorn.Navigation.MoveRequests");

void MoveRequests::Init(Shared<framework::ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "MoveRequests";
  if (const auto manager = FindManager<net::Navigation::ServerManager>()) {
    manager->SetCallBack(net::Navigation::MessageId::MoveCommandRequest, this,
                         &MoveRequests::OnMoveCommandRequest);
  }
}

void MoveRequests::OnMoveCommandRequest(const Shared<net::MoveCommandRequest>& request,
                                        const net::SystemAddress& address) {
  const auto& users = data::UserCache()->UniqueIdMapper;
  const auto user = users.find(address.systemIndex);
  if (user == users.end() || !request->Direction) return;
  // Provoked players cannot choose their direction.
  const CharacterRef character = FindCharacter(user->second);
  if (!character || character->Dynamic().IsProvoked) return;

  engine::Vector2 direction = request->Direction->ToVector2();
  if (!std::isfinite(direction.LengthSquared())) return;
  if (direction.LengthSquared() > 1) direction = direction.Normalized();
  framework::ZarnFramework::GetSystem<NavigationSystem>()->MoveActor(user->second, direction,
                                                                     false);
}

}  // namespace battle::server

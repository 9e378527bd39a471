/*
 * Turns a client's move request into a call on the navigation system. The character that moves is
 * the sender's own, since the user id comes from the server's Player record and not from the
 * message.
 */
#include "battle/server/requests/MoveRequests.h"

#include <cmath>

#include "battle/actors/VornActorCharacter.h"
#include "battle/world/movement/NavigationSystem.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/map/MoveRecords.h"

namespace battle::server {

MoveRequests::MoveRequests(const Roster& roster)
    : m_Navigation(roster, net::VornUdpRakNetSystemId::NavigationSystem) {
  m_Navigation.Listen(net::Navigation::MessageId::MoveCommandRequest, this,
                      &MoveRequests::OnMoveCommandRequest);
}

void MoveRequests::OnMoveCommandRequest(const net::MoveCommandRequest& request,
                                        const Player& sender) {
  // Provoked players cannot choose their direction.
  if (!request.Direction || sender.Actor->Dynamic().IsProvoked) return;
  engine::Vector2 direction = request.Direction->ToVector2();
  // NaN must be caught here, because the comparison below is false for it and would let it
  // through.
  if (!std::isfinite(direction.LengthSquared())) return;
  // Shorter vectors keep their length: (3, 4) becomes (0.6, 0.8), but (0.3, 0.4) stays as it is.
  if (direction.LengthSquared() > 1) direction = direction.Normalized();
  framework::ZarnFramework::GetSystem<NavigationSystem>()->MoveActor(sender.UserId, direction,
                                                                     false);
}

}  // namespace battle::server

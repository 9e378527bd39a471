/*
 * Joystick and script directions both end in NavigateCallback, which moves the local avatar or
 * sends m_MoveRequest. The request's Direction doubles as the memory of the last one sent.
 */
#include "hall/avatars/Steering.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "engine/math/Mathf.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "online/requests/Requests.h"

namespace hall {
namespace {

bool IsStop(engine::Vector2 direction) {
  return engine::Approximately(direction.x, 0) && engine::Approximately(direction.y, 0);
}

}  // namespace

Steering::Steering() : m_UserManager(online::ManagerOf<net::User::Manager>()) {
  m_MoveRequest.Direction = engine::New<net::Position>();
}

void Steering::NavigateCallback(engine::Vector2 direction, bool) {
  if (framework::IsStandalone()) {
    if (const auto own = battle::LocalCharacter()) {
      own->SmoothMove(direction.x, direction.y);
      own->SetMoveAnimation(!IsStop(direction));
    }
    return;
  }
  net::Position& sent = *m_MoveRequest.Direction;
  // Compared before it is overwritten: walking, stop, stop sends two requests, not three.
  if (IsStop(sent.ToVector2()) && IsStop(direction)) return;
  sent.X = direction.x;
  sent.Z = direction.y;
  m_UserManager->SendData(net::User::MessageId::MoveCommandRequest, m_MoveRequest,
                          net::LobbyChannel);
}

void Steering::NavigationTo(engine::Vector2 direction) {
  // The exchange stores the new direction and returns the old one, so the same direction twice
  // steers once.
  if (std::exchange(m_LockDirection, direction) != direction) NavigateCallback(direction, true);
}

}  // namespace hall

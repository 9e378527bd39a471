#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Event.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"

namespace net {
struct GameMode;
struct InviteBoardResponse;
struct UserData;
struct UserInviteBroadcast;
}  // namespace net

namespace social {

using User = engine::Shared<net::UserData>;
using Users = engine::List<User>;

// The events of the party manager.
struct PartyEvents {
  // The player's record, the other members, the owner's id and the party's mode.
  engine::Event<const User&, const Users&, int32_t, const engine::Shared<net::GameMode>&>
      OnPartyJoined;
  engine::Event<const User&> OnMemberJoined;
  // Both: the member's id, and the present owner's id.
  engine::Event<int32_t, int32_t> OnMemberLeft;
  engine::Event<int32_t, int32_t> OnMemberKicked;
  engine::Event<> OnPartyLeft;
  engine::Event<const engine::Shared<net::GameMode>&> OnPartyGameModeChanged;
  engine::Event<> FindMatchConfirmResponseCallback;  // the search has begun
  engine::Event<> OnFindMatchCanceled;               // also raised when a found match is cancelled
  engine::Event<int32_t> OnMatchFound;               // seconds to get ready
  engine::Event<const std::string&, uint16_t, uint16_t> OnMatchStarted;  // ip, port, voice port
  engine::Event<const std::string&> OnError;
  engine::Event<const std::string&> OnMessage;
  engine::Event<bool> OnBusy;
  engine::Event<const engine::Shared<net::InviteBoardResponse>&> OnUserOpenInviteBoardResponse;
  engine::Event<> OnInviteRefused;  // the player's own invitation was not sent
  // Only the hall listens. Everywhere else, invitations are dropped.
  engine::Event<const engine::Shared<net::UserInviteBroadcast>&> OnUserInviteBroadcast;

  // Calls the function whenever the members have changed, and when the party begins or ends.
  template <class Owner, class Function>
  void OnAnyChange(Owner* owner, Function function) {
    const auto call = [function](const auto&...) { function(); };
    OnPartyJoined.Add(owner, call);
    OnMemberJoined.Add(owner, call);
    OnMemberLeft.Add(owner, call);
    OnMemberKicked.Add(owner, call);
    OnPartyLeft.Add(owner, call);
  }
};

}  // namespace social

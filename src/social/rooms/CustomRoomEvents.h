#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Event.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"

namespace net {
struct GameMode;
struct PartyGameData;
}  // namespace net

namespace social {

using RoomParty = engine::Shared<net::PartyGameData>;
using RoomParties = engine::List<RoomParty>;

// What the custom-room manager tells its listeners. Numbers that are not explained are party ids.
struct CustomRoomEvents {
  // The room's id, the host's user id, whether the player observes, the mode and all parties.
  using Entered = engine::Event<int32_t, int32_t, bool, const engine::Shared<net::GameMode>&,
                                const RoomParties&>;

  Entered OnCustomRoomCreated;
  Entered OnCustomRoomJoined;
  engine::Event<const RoomParty&> OnCustomRoomPartyJoined;
  engine::Event<const RoomParty&> OnCustomRoomUpdated;
  engine::Event<int32_t> OnCustomRoomPartyExited;
  engine::Event<int32_t> OnCustomRoomPartyKicked;
  // The flag of these two says whether the player leads that party.
  engine::Event<int32_t, bool> OnCustomRoomReadied;
  engine::Event<int32_t, bool> OnCustomRoomUnreadied;
  engine::Event<> OnCustomRoomExited;  // The own party has left or has been kicked.
  engine::Event<> OnCustomRoomDestroyed;
  engine::Event<int32_t> OnCustomRoomFound;  // The number is the seconds to get ready.
  // The battle server's address and port, and the port of the voice server.
  engine::Event<const std::string&, uint16_t, uint16_t> OnCustomRoomStarted;
  engine::Event<> OnCustomRoomFailed;  // The start was refused, or the match has fallen through.
  engine::Event<const std::string&> OnError;
  engine::Event<bool> OnBusy;
};

}  // namespace social

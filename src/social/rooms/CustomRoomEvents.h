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

// The events of the custom-room manager. Numbers without an explanation are party ids.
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
  // In these two, the flag says whether the player leads that party.
  engine::Event<int32_t, bool> OnCustomRoomReadied;
  engine::Event<int32_t, bool> OnCustomRoomUnreadied;
  engine::Event<> OnCustomRoomExited;  // the player's party has left or was kicked
  engine::Event<> OnCustomRoomDestroyed;
  engine::Event<int32_t> OnCustomRoomFound;  // seconds until the start
  // The battle server's address and port, and the port of the voice server.
  engine::Event<const std::string&, uint16_t, uint16_t> OnCustomRoomStarted;
  engine::Event<> OnCustomRoomFailed;  // the start was refused, or the match was cancelled
  engine::Event<const std::string&> OnError;
  engine::Event<bool> OnBusy;
};

}  // namespace social

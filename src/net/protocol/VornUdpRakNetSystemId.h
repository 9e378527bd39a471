/*
 * Gives each system of the protocol a fixed number of type ZarnUdpRakNetSystemId, so that code can
 * name a system instead of repeating its number. The struct has no state and needs no instance,
 * because its members are compile-time constants. Each number is written out, so adding or moving
 * a line does not shift the others. A new system needs a number that is still free, because the
 * compiler accepts two constants with the same value.
 */
#pragma once

#include "net/transport/ZarnUdpRakNetId.h"

namespace net {

// The features of the protocol.
struct VornUdpRakNetSystemId {
  static constexpr ZarnUdpRakNetSystemId LobbySystem = 1;
  static constexpr ZarnUdpRakNetSystemId CommonSystem = 2;
  static constexpr ZarnUdpRakNetSystemId RoomSystem = 3;
  static constexpr ZarnUdpRakNetSystemId AuthenticationSystem = 4;
  static constexpr ZarnUdpRakNetSystemId UserSystem = 5;
  static constexpr ZarnUdpRakNetSystemId ShopSystem = 6;
  static constexpr ZarnUdpRakNetSystemId GamePlaySystem = 7;
  static constexpr ZarnUdpRakNetSystemId ChatSystem = 8;
  static constexpr ZarnUdpRakNetSystemId FriendSystem = 9;
  static constexpr ZarnUdpRakNetSystemId AchievementSystem = 10;
  static constexpr ZarnUdpRakNetSystemId GachaSystem = 11;
  static constexpr ZarnUdpRakNetSystemId MailBoxSystem = 12;
  static constexpr ZarnUdpRakNetSystemId VoiceChatSystem = 13;
  static constexpr ZarnUdpRakNetSystemId SchoolPassSystem = 14;
  static constexpr ZarnUdpRakNetSystemId ReportSystem = 15;
  static constexpr ZarnUdpRakNetSystemId AdsSystem = 16;
  static constexpr ZarnUdpRakNetSystemId OnboardingSystem = 17;
  static constexpr ZarnUdpRakNetSystemId ChannelSystem = 18;
  static constexpr ZarnUdpRakNetSystemId MarketplaceSystem = 19;
  // The numbers jump from 19 to 27 here; none of the constants uses 20 to 26.
  static constexpr ZarnUdpRakNetSystemId InventorySystem = 27;
  static constexpr ZarnUdpRakNetSystemId DropoutSystem = 28;
  static constexpr ZarnUdpRakNetSystemId MonsterSystem = 29;
  static constexpr ZarnUdpRakNetSystemId PlayzoneSystem = 30;
  static constexpr ZarnUdpRakNetSystemId ResultSystem = 31;
  static constexpr ZarnUdpRakNetSystemId NavigationSystem = 32;
  static constexpr ZarnUdpRakNetSystemId MapSystem = 33;
  static constexpr ZarnUdpRakNetSystemId InternalLoginSystem = 34;
  static constexpr ZarnUdpRakNetSystemId SpawnSystem = 35;
  static constexpr ZarnUdpRakNetSystemId PingSystem = 36;
  static constexpr ZarnUdpRakNetSystemId AreaEffectSystem = 37;
  // Another jump, from 37 to 99. The last three numbers do not continue the row above, so the next
  // free number cannot be found by counting lines.
  static constexpr ZarnUdpRakNetSystemId DebugingToolSystem = 99;
  static constexpr ZarnUdpRakNetSystemId GameSupervisorSystem = 109;
  static constexpr ZarnUdpRakNetSystemId MatchMakingSystem = 110;
};

}  // namespace net

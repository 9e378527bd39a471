/*
 * Turns a pair of system id and message id into a readable name for log lines. Find picks the
 * feature's row in a fixed table, and MessageName then looks the number up in that row's list of
 * names. An unknown system and an unnamed message both still give a text with the numbers in it.
 */
#include "net/protocol/MessageIds.h"

#include "engine/reflect/Enum.h"
#include "net/protocol/VornUdpRakNetSystemId.h"

namespace net {
namespace {

struct Feature {
  ZarnUdpRakNetSystemId SystemId;
  engine::EnumTable Messages;
};

const Feature* Find(ZarnUdpRakNetSystemId systemId) {
// One argument names the system id, the other the namespace, which also becomes the printed name:
// ShopSystem is shown as "DovelShop".
#define FEATURE(system, feature) \
  { VornUdpRakNetSystemId::system, engine::EnumTable(#feature, feature::MessageId::Names) }
  // The table is static, so it is built on the first call and the returned pointer stays valid. A
  // feature without a row is reported as an unknown system.
  static const Feature features[] = {
      FEATURE(LobbySystem, Lobby),
      FEATURE(RoomSystem, Room),
      FEATURE(AuthenticationSystem, Authentication),
      FEATURE(UserSystem, User),
      FEATURE(ShopSystem, DovelShop),
      FEATURE(GamePlaySystem, Gameplay),
      FEATURE(ChatSystem, Chat),
      FEATURE(FriendSystem, FriendSystem),
      FEATURE(AchievementSystem, Achievement),
      FEATURE(GachaSystem, Gacha),
      FEATURE(MailBoxSystem, MailBox),
      FEATURE(VoiceChatSystem, VoiceChat),
      FEATURE(SchoolPassSystem, SchoolPass),
      FEATURE(ReportSystem, Report),
      FEATURE(AdsSystem, Ads),
      FEATURE(OnboardingSystem, Onboarding),
      FEATURE(ChannelSystem, Channel),
      FEATURE(MarketplaceSystem, Marketplace),
      FEATURE(InventorySystem, Inventory),
      FEATURE(DropoutSystem, Dropout),
      FEATURE(MonsterSystem, Monster),
      FEATURE(PlayzoneSystem, Playzone),
      FEATURE(ResultSystem, Result),
      FEATURE(NavigationSystem, Navigation),
      FEATURE(MapSystem, Map),
      FEATURE(SpawnSystem, Spawn),
      FEATURE(PingSystem, Ping),
      FEATURE(AreaEffectSystem, AreaEffect),
      FEATURE(DebugingToolSystem, DebugingTool),
      FEATURE(GameSupervisorSystem, GameSupervisor),
      FEATURE(MatchMakingSystem, MatchMaking),
  };
#undef FEATURE
  for (const Feature& feature : features) {
    if (feature.SystemId == systemId) return &feature;
  }
  return nullptr;
}

}  // namespace

std::string MessageName(ZarnUdpRakNetSystemId systemId, ZarnUdpRakNetMessageId messageId) {
  const Feature* feature = Find(systemId);
  if (feature == nullptr) {
    return "message " + std::to_string(messageId.ToInt()) + " of the unknown system " +
           std::to_string(systemId.ToInt());
  }
  // Message 34 of RoomSystem gives "Room.KickRequest"; 35 has no name there and gives "Room.35".
  const std::string* name = feature->Messages.NameOf(messageId.ToInt());
  return std::string(feature->Messages.Name()) + "." +
         (name ? *name : std::to_string(messageId.ToInt()));
}

}  // namespace net

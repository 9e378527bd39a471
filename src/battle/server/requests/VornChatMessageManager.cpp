/*
 * Relays quick-chat messages and map pings to the sender's party, pings also to spectators.
 * Unusable requests are dropped without an answer, and the sender's identity in a broadcast comes
 * from the server's Player record.
 */
#include "battle/server/requests/VornChatMessageManager.h"

#include "battle/actors/VornActorCharacter.h"
#include "data/masterdata/Rows.h"
#include "data/tables/MapTables.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/map/PingRecords.h"
#include "net/protocol/social/ChatRecords.h"

namespace battle::server {

using Chat = net::Chat::MessageId;
using Ping = net::Ping::MessageId;

VornChatMessageManager::VornChatMessageManager(const Roster& roster)
    : m_Chat(roster, net::VornUdpRakNetSystemId::ChatSystem),
      m_Ping(roster, net::VornUdpRakNetSystemId::PingSystem) {
  // The handler dereferences the sender's actor, so only senders with a character are admitted.
  // The ping handler below needs only the player's details and can accept everybody.
  m_Chat.Listen(Chat::ExpressionRequest, this, &VornChatMessageManager::ExpressionRequest,
                PlayerChannel::From::Characters);
  m_Ping.Listen(Ping::PingRequest, this, &VornChatMessageManager::OnPingRequest,
                PlayerChannel::From::Everybody);
}

void VornChatMessageManager::ExpressionRequest(const net::ExpressionRequest& request,
                                               const Player& sender) {
  const auto row = data::FindRow<data::QuickChatMessage>(request.MessageId);
  if (!row) return;
  // Counted after the row has been found, so unknown ids leave no entry in the tally.
  ++sender.Actor->Dynamic().QuickChatMessageTypeAmount[row->ChatType][row->Id];
  net::ExpressionBroadcast broadcast;
  broadcast.UserId = sender.UserId;
  broadcast.MessageId = row->Id;
  m_Chat.SendToParty(Chat::ExpressionBroadcast, sender.UserId, broadcast);
}

void VornChatMessageManager::OnPingRequest(const net::PingRequest& request, const Player& sender) {
  // Both ends are included. A new ping type is refused unless its value lies between these two.
  const bool isKnown = request.PingType >= net::ZarnPingType::EnemySpoted &&
                       request.PingType <= net::ZarnPingType::Loot;
  if (!isKnown || !request.Position) return;
  net::PingBroadcast broadcast;
  broadcast.UserId = sender.UserId;
  broadcast.TeamMemberId = sender.Detail->Data->MemberOrder;
  broadcast.PingType = request.PingType;
  broadcast.Position = request.Position;
  m_Ping.SendToPartyAndSpectators(Ping::PingBroadcast, sender.UserId, broadcast);
}

}  // namespace battle::server

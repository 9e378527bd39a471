/*
 * Connects the users of the roster with one manager of the network module. Messages to one user or
 * to a party look up each receiver in the roster; the others leave the choice of receivers to the
 * manager or the map system. For incoming messages, MaySend decides whether the sender's state
 * allows them.
 */
#include "battle/server/players/PlayerChannel.h"

#include "battle/actors/VornActorBase.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/cache/VornUserCache.h"
#include "framework/core/ZarnFramework.h"
#include "net/transport/ZarnNetworkSystem.h"
#include "net/transport/ZarnUdpRakNetServerModule.h"

namespace battle::server {

using framework::ZarnFramework;

net::ZarnUdpRakNetServerModule& ServerModule() {
  return *ZarnFramework::GetSystem<net::ZarnNetworkSystem>()
              ->GetModule<net::ZarnUdpRakNetServerModule>();
}

// The roster is held by reference, here and in the handlers that Listen sets, so it must outlive
// them.
PlayerChannel::PlayerChannel(const Roster& roster, net::ZarnUdpRakNetSystemId systemId)
    : m_Roster(roster),
      m_Manager(ServerModule().GetManager(systemId)),
      m_MapSystem(ZarnFramework::GetSystem<VornMapSystem>()) {}

bool PlayerChannel::MaySend(const Roster& roster, const Player& sender, From from) {
  if (from == From::Everybody) return true;
  // A falling character passes with Characters but not with Landed, and an observer passes with
  // neither. Handlers for these two can therefore rely on an Actor.
  return sender.Actor && (from == From::Characters || roster.HasLanded(sender));
}

void PlayerChannel::Send(MessageId id, int32_t userId, const Record& record) const {
  const net::SystemAddress address = m_Roster.GetUserAddress(userId);
  // A skipped message is dropped, not kept for later, so a user who returns must be told the
  // current state anew.
  if (address.IsReal() && m_Roster.IsConnected(userId)) m_Manager->SendData(id, address, record);
}

void PlayerChannel::SendToAll(MessageId id, const Record& record,
                              const net::SystemAddress& except) const {
  m_Manager->BroadcastData(id, except, record);
}

void PlayerChannel::SendToSpectatorsOf(MessageId id, int32_t userId, const Record& record) const {
  m_MapSystem->SendDataToSpectator(userId, *m_Manager, id, record);
}

void PlayerChannel::SendToParty(MessageId id, int32_t userId, const Record& record,
                                const net::SystemAddress& except) const {
  for (const int32_t member : m_MapSystem->GetPartyMember(userId)) {
    if (m_Roster.GetUserAddress(member) != except) Send(id, member, record);
  }
}

void PlayerChannel::SendToPartyAndSpectators(MessageId id, int32_t userId,
                                             const Record& record) const {
  m_MapSystem->SendDataToPartyAndSpectators(userId, *m_Manager, id, record);
}

void PlayerChannel::SendToPerceivers(MessageId id, const VornActorBase& actor, const Record& record,
                                     net::Reliability reliability) const {
  using framework::ObjectType;
  // The type goes along with the UID because a monster and a character can have the same one.
  const ObjectType type = actor.IsCharacter() ? ObjectType::Character : ObjectType::Monster;
  m_MapSystem->BroadcastDataInTheArea(*m_Manager, id, record, actor.UID(), type, {}, reliability);
}

}  // namespace battle::server

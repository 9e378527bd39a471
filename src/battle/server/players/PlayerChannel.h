#pragma once

#include "battle/server/players/Roster.h"
#include "net/protocol/VornUdpRakNetSystemId.h"
#include "net/transport/ZarnUdpRakNetBaseServer.h"

namespace net {
class ZarnUdpRakNetServerModule;
}
namespace battle {
class VornActorBase;
class VornMapSystem;
}  // namespace battle

namespace battle::server {

// The module that accepts the players' connections.
net::ZarnUdpRakNetServerModule& ServerModule();

// Sends and receives the messages of one feature to and from the users of the match. Handlers get
// the sender as a Player. Messages from unknown senders are dropped.
class PlayerChannel {
 public:
  using MessageId = net::ZarnUdpRakNetMessageId;
  using Record = net::ZarnIUdpRakNetMessage;
  // Who may send a message: characters that are on the map, also those that are still falling, or
  // also observers.
  enum class From { Landed, Characters, Everybody };

  PlayerChannel(const Roster& roster, net::ZarnUdpRakNetSystemId systemId);

  // The owner must be Tracked and hold this channel.
  template <class Request, class Owner>
  void Listen(MessageId id, Owner* owner, void (Owner::*handler)(const Request&, const Player&),
              From from = From::Landed) const {
    m_Manager->SetCallBack<Request>(
        id, [&roster = m_Roster, self = engine::Ref(owner), handler, from](
                const engine::Shared<Request>& request, const net::SystemAddress& address) {
          const std::optional<Player> sender = self ? roster.FindSender(address) : std::nullopt;
          if (sender && MaySend(roster, *sender, from)) (self.Get()->*handler)(*request, *sender);
        });
  }

  // All messages are reliable and ordered. Bots and users without a connection are skipped.
  void Send(MessageId id, int32_t userId, const Record& record) const;
  void SendToAll(MessageId id, const Record& record, const net::SystemAddress& except = {}) const;
  void SendToSpectatorsOf(MessageId id, int32_t userId, const Record& record) const;
  // To the members of the user's party, the user included.
  void SendToParty(MessageId id, int32_t userId, const Record& record,
                   const net::SystemAddress& except = {}) const;
  void SendToPartyAndSpectators(MessageId id, int32_t userId, const Record& record) const;
  // Sends to everybody who perceives the actor, and to their spectators.
  void SendToPerceivers(MessageId id, const VornActorBase& actor, const Record& record,
                        net::Reliability reliability = net::Reliability::ReliableOrdered) const;

  net::ZarnUdpRakNetBaseServer& Manager() const { return *m_Manager; }

 private:
  static bool MaySend(const Roster& roster, const Player& sender, From from);

  const Roster& m_Roster;
  engine::Ref<net::ZarnUdpRakNetBaseServer> m_Manager;
  engine::Ref<VornMapSystem> m_MapSystem;
};

}  // namespace battle::server

#include "GameServer.h"

#include <stdexcept>

#include "engine/core/Guard.h"
#include "engine/core/Time.h"
#include "net/transport/BitStream.h"
#include "net/transport/Notice.h"

namespace peer {

GameServer::GameServer(uint16_t port, std::string password)
    : m_Port(port), m_Password(std::move(password)) {
  Listen();
}

void GameServer::Listen() {
  m_Peer = net::NewPeer();
  const std::string reason = m_Peer->Start(
      {.Port = m_Port, .MaxConnections = 64, .MaxIncoming = 64, .Password = m_Password});
  if (!reason.empty()) throw std::runtime_error(reason);
  m_Port = m_Peer->Port();
}

void GameServer::Update() {
  if (!m_Peer && !m_Trouble.IsGone) Listen();
  net::BitStream packet;
  Address sender;
  while (m_Peer && m_Peer->Receive(packet, sender)) {
    engine::Guard([&] { Receive(packet, sender); });
  }
  while (!m_Later.empty() && m_Later.begin()->first <= engine::Time::UnscaledNow()) {
    m_Later.extract(m_Later.begin()).mapped()();
  }
}

void GameServer::Receive(net::BitStream& packet, const Address& sender) {
  const uint8_t first = packet.ReadByte();
  if (first < net::FirstMessageByte) {
    const auto notice = net::Notice(first);
    if (notice == net::Notice::DisconnectionNotification || notice == net::Notice::ConnectionLost) {
      OnLeft(sender);
    }
    return;
  }
  if (m_Trouble.IsGone) {
    m_Peer = nullptr;
    return;
  }
  const auto handlers = m_Handlers.find(first - net::FirstMessageByte);
  const uint8_t messageId = packet.ReadByte();
  if (handlers != m_Handlers.end()) handlers->second.Receive(messageId, packet, sender);
}

void GameServer::Send(MessageId id, const Address& player,
                      const net::ZarnIUdpRakNetMessage& record) {
  if (m_Trouble.IsSilent) return;
  net::BitStream packet;
  packet.WriteByte(uint8_t(net::FirstMessageByte + id.SystemId.ToInt()));
  packet.WriteByte(id.MessageId.ToByte());
  record.WriteToBitStream(packet);
  Later(m_Trouble.Delay, [this, player, packet = std::move(packet)] {
    if (!m_Peer) return;
    m_Peer->Send(packet.Bytes(), net::Priority::High, net::Reliability::ReliableOrdered, 0, player);
  });
}

void GameServer::CloseConnection(const Address& player) {
  if (m_Peer) m_Peer->Close(player);
}

void GameServer::Later(double seconds, std::function<void()> call) {
  m_Later.emplace(engine::Time::UnscaledNow() + seconds, std::move(call));
}

}  // namespace peer

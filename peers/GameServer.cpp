/*
 * Receives packets, answers requests and runs planned calls, with the work done as transactions.
 * Update takes the packets from the peer: a notice changes what is known of a connection, while a
 * request must fit the sender's budget before the handlers of its system get it. Then Update runs
 * the planned calls that are due. Requests and planned calls both go through Do, which saves the
 * books and releases what was planned meanwhile, or undoes the books and drops the plan. Since
 * Send itself plans a call, an answer cannot leave before its changes are saved.
 */
#include "GameServer.h"

#include <stdexcept>

#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/text/Format.h"
#include "net/transport/BitStream.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnNetworkConfig.h"
#include "net/tunnel/KeyFiles.h"

namespace peer {
namespace {

constexpr int MostPlayers = 64;
constexpr int SparePlaces = 16;  // for connections that are just beginning or closing
constexpr std::size_t LongestRequest = 64 * 1024;

}  // namespace

GameServer::GameServer(uint16_t port, Books* books) : m_Port(port), m_Books(books) {
  Listen();
}

void GameServer::Listen() {
  net::PeerOptions options{.Port = m_Port,
                           .MaxConnections = MostPlayers + SparePlaces,
                           .MaxIncoming = MostPlayers,
                           .IsForThisMachine = true};
  if (const auto config = engine::Assets::Current().Load<net::ZarnNetworkConfig>(
          "Config/Zarn.Core.Network.ZarnNetworkConfig")) {
    options.Password = config->ConnectionPassword;
    // The stand-ins share the key of the battle server.
    const auto& battle = config->NetworkListServer[net::PlayersChannel];
    if (battle.Crypto) options.Keys = net::tunnel::LoadPrivateKey(battle.PrivateKey);
  }
  m_Budgets.clear();
  m_Peer = net::NewPeer();
  const std::string reason = m_Peer->Start(options);
  if (!reason.empty()) throw std::runtime_error(reason);
  // Port 0 has become a real number here. Keeping it lets a restarted server listen at the same
  // port again.
  m_Port = m_Peer->Port();
}

void GameServer::Update() {
  // After a simulated failure has ended, the peer is still null, and the server starts again here.
  if (!m_Peer && !m_Trouble.IsGone) Listen();
  net::BitStream packet;
  Address sender;
  while (m_Peer && m_Peer->Receive(packet, sender)) {
    engine::Guard([&] { Receive(packet, sender); });
  }
  while (!m_Later.empty() && m_Later.begin()->first <= engine::Time::UnscaledNow()) {
    // The calls are sorted by due time. This one is taken out first because running it can add new
    // ones to m_Later.
    const auto planned = m_Later.extract(m_Later.begin());
    // Nobody loses a result because the disk is full.
    if (Do(planned.mapped()) == Refusal::CannotSave) Later(1, planned.mapped());
  }
}

int32_t GameServer::Do(const std::function<void()>& call) {
  // A refusal thrown by a nested call passes through to the outer one, which then undoes both.
  if (m_IsDoing) return call(), 0;
  if (m_Books != nullptr) m_Books->Save();  // saves what tests have changed directly
  m_IsDoing = true;
  m_Refuse = nullptr;
  int32_t status = 0;
  try {
    call();
    if (m_Books != nullptr && !m_Books->Save()) throw Refusal{Refusal::CannotSave};
  } catch (const Refusal& refusal) {
    status = refusal.Status;
  } catch (...) {
    engine::LogCurrentException();
    status = Refusal::Failed;
  }
  // This comes before m_Refuse is called, so that the refusal it sends goes to m_Later. Otherwise
  // it would stay in m_Planned until the next transaction.
  m_IsDoing = false;
  Plan planned = std::exchange(m_Planned, {});
  if (status == 0) {
    m_Later.merge(planned);
    return 0;
  }
  if (m_Books != nullptr) m_Books->Undo();
  if (m_Refuse) std::exchange(m_Refuse, nullptr)(status);
  return status;
}

void GameServer::OnNotice(net::Notice notice, const Address& sender) {
  if (notice == net::Notice::NewIncomingConnection) {
    m_Budgets.insert_or_assign(sender, net::RequestBudget(engine::Time::UnscaledNow()));
  }
  if (notice == net::Notice::DisconnectionNotification || notice == net::Notice::ConnectionLost) {
    m_Budgets.erase(sender);
    OnLeft(sender);
  }
}

void GameServer::Receive(net::BitStream& packet, const Address& sender) {
  const uint8_t first = packet.ReadByte();
  // The first byte is either a notice or a system id raised by FirstMessageByte, as Send writes
  // it.
  if (first < net::FirstMessageByte) return OnNotice(net::Notice(first), sender);
  if (m_Trouble.IsGone) {
    m_Peer = nullptr;
    return;
  }
  const int systemId = first - net::FirstMessageByte;
  const auto handlers = m_Handlers.find(systemId);
  const uint8_t messageId = packet.ReadByte();
  const auto budget = m_Budgets.find(sender);
  const bool isRequest = handlers != m_Handlers.end() && budget != m_Budgets.end() &&
                         packet.Bytes().size() <= LongestRequest;
  if (!isRequest) return;
  const auto verdict = budget->second.Spend({systemId, messageId}, engine::Time::UnscaledNow());
  if (verdict == net::RequestBudget::Verdict::Close) CloseConnection(sender);
  if (verdict != net::RequestBudget::Verdict::Serve) return;
  // If the handler throws, this stays false and the sender is not admitted.
  bool isServed = false;
  const int32_t status =
      Do([&] { isServed = handlers->second.Receive(messageId, packet, sender); });
  if (isServed && m_Peer) m_Peer->Admit(sender);
  if (status == 0) return;
  engine::LogMessage(engine::Format("Refused request {0} of system {1} with status {2}",
                                    int(messageId), systemId, status));
}

void GameServer::Send(MessageId id, const Address& player,
                      const net::ZarnIUdpRakNetMessage& record) {
  if (m_Trouble.IsSilent) return;
  net::BitStream packet;
  packet.WriteByte(uint8_t(net::FirstMessageByte + id.SystemId.ToInt()));
  packet.WriteByte(id.MessageId.ToByte());
  record.WriteToBitStream(packet);
  // The record is already written into the packet, so later changes to it do not matter. The peer
  // is tested when sending because it may be gone by then.
  Later(m_Trouble.Delay, [this, player, packet = std::move(packet)] {
    if (!m_Peer) return;
    m_Peer->Send(packet.Bytes(), net::Priority::High, net::Reliability::ReliableOrdered, 0, player);
  });
}

void GameServer::CloseConnection(const Address& player) {
  if (m_Peer) m_Peer->Close(player);
}

void GameServer::Later(double seconds, std::function<void()> call) {
  (m_IsDoing ? m_Planned : m_Later).emplace(engine::Time::UnscaledNow() + seconds, std::move(call));
}

}  // namespace peer

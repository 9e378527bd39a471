/*
 * Implements Peer with RakNet and holds the factory behind NewPeer. Calls go to RakNet with
 * converted addresses. In addition, the class remembers which links are closing: Close adds an
 * address, Receive removes it when a notice reports the end, and until then Connect and
 * IsConnected treat the link as gone. The owner must therefore keep calling Receive, or an address
 * that was closed cannot be connected again. A second table, cleared in BeginFrame, remembers
 * which targets are too busy for unreliable sequenced packets.
 */
#include <arpa/inet.h>
#include <raknet/BitStream.h>
#include <raknet/MessageIdentifiers.h>
#include <raknet/RakNetStatistics.h>
#include <raknet/RakPeerInterface.h>

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

#include "engine/core/Application.h"
#include "net/transport/BitStream.h"
#include "net/transport/Notice.h"
#include "net/transport/Peer.h"

namespace net {
namespace {

// Notices, reliabilities and priorities are cast between the two libraries by number, so the
// values must agree. These checks sample them.
static_assert(ID_USER_PACKET_ENUM == FirstMessageByte);
static_assert(ID_CONNECTION_REQUEST_ACCEPTED == int(Notice::ConnectionRequestAccepted));
static_assert(ID_NO_FREE_INCOMING_CONNECTIONS == int(Notice::NoFreeIncomingConnections));
static_assert(ID_REMOTE_CONNECTION_LOST == int(Notice::RemoteConnectionLost));
static_assert(RELIABLE_SEQUENCED == int(Reliability::ReliableSequenced));
static_assert(LOW_PRIORITY == int(Priority::Low));

// Nobody and simulated players become RakNet's default address. Ip is in host byte order here, but
// RakNet keeps it in network byte order.
RakNet::SystemAddress ToRakNet(const SystemAddress& address) {
  RakNet::SystemAddress result;
  if (!address.IsReal()) return result;
  result.address.addr4.sin_addr.s_addr = htonl(address.Ip);
  result.SetPortHostOrder(address.Port);
  result.systemIndex = address.systemIndex;
  return result;
}

SystemAddress FromRakNet(const RakNet::SystemAddress& address) {
  return {ntohl(address.address.addr4.sin_addr.s_addr), address.GetPort(), address.systemIndex};
}

// RakNet takes keys as character pointers, but does not write to them.
char* AsText(const tunnel::Key& key) {
  return reinterpret_cast<char*>(const_cast<uint8_t*>(key.data()));
}

bool IsAboutKeys(Notice notice) {
  return notice == Notice::RemoteSystemRequiresPublicKey ||
         notice == Notice::OurSystemRequiresSecurity || notice == Notice::PublicKeyMismatch;
}

std::string WhyNotStarted(RakNet::StartupResult result, uint16_t port) {
  switch (result) {
    case RakNet::RAKNET_STARTED:
      return "";
    case RakNet::SOCKET_PORT_ALREADY_IN_USE:
    case RakNet::SOCKET_FAILED_TO_BIND:
      return "port " + std::to_string(port) + " is in use or not allowed";
    case RakNet::INVALID_MAX_CONNECTIONS:
      return "it may have no connections at all";
    default:
      return "the transport refuses to start (" + std::to_string(int(result)) + ")";
  }
}

class RakNetPeer : public Peer {
 public:
  explicit RakNetPeer(int millisecondsUntilLost) {
    // The default address applies the timeout to all connections instead of a single one.
    m_Peer->SetTimeoutTime(RakNet::TimeMS(millisecondsUntilLost), RakNet::SystemAddress());
  }
  ~RakNetPeer() override { RakNet::RakPeerInterface::DestroyInstance(m_Peer); }

  std::string Start(const PeerOptions& options) override {
    m_Peer->SetIncomingPassword(options.Password.data(), int(options.Password.size()));
    m_Peer->SetMaximumIncomingConnections(uint16_t(options.MaxIncoming));
    // RakNet accepts keys only while it is not running, so this must come before Startup. If it
    // fails, the peer is not started.
    if (options.Keys &&
        !m_Peer->InitializeSecurity(AsText(options.Keys->Public), AsText(options.Keys->Private))) {
      return "the keys for encrypted connections do not work";
    }
    if (options.IsPacedByFrames) m_Peer->PaceByFrames();
    RakNet::SocketDescriptor socket(options.Port, options.IsForThisMachine ? "127.0.0.1" : nullptr);
    socket.socketFamily = AF_INET;
    const auto result = m_Peer->Startup(unsigned(options.MaxConnections), &socket, 1);
    // Keeps the ping times current, which Ping and IsBusy read.
    m_Peer->SetOccasionalPing(true);
    return WhyNotStarted(result, options.Port);
  }

  uint16_t Port() const override { return m_Peer->GetMyBoundAddress().GetPort(); }

  Attempt Connect(const SystemAddress& server, const std::string& password, int attempts,
                  int millisecondsBetween, const std::optional<tunnel::Key>& serverKey) override {
    // RakNet may still hold the old link, so the caller has to try again after Receive has
    // returned the closing notice.
    if (m_Closing.contains(server)) return Attempt::Closing;
    RakNet::PublicKey security = {};
    if (serverKey) {
      security.publicKeyMode = RakNet::PKM_USE_KNOWN_PUBLIC_KEY;
      security.remoteServerPublicKey = AsText(*serverKey);
    }
    // RakNet stores the number of attempts in one byte.
    const auto result =
        m_Peer->Connect(server.ToString(false).c_str(), server.Port, password.data(),
                        int(password.size()), serverKey ? &security : nullptr, 0,
                        unsigned(std::clamp(attempts, 1, 250)), unsigned(millisecondsBetween));
    switch (result) {
      case RakNet::CONNECTION_ATTEMPT_STARTED:
      case RakNet::CONNECTION_ATTEMPT_ALREADY_IN_PROGRESS:
        return Attempt::Started;
      case RakNet::ALREADY_CONNECTED_TO_ENDPOINT:
        break;
      default:
        return Attempt::Refused;
    }
    // RakNet also gives this result for links that are still being set up or closed, so the state
    // of the link decides.
    switch (m_Peer->GetConnectionState(ToRakNet(server))) {
      case RakNet::IS_CONNECTED:
        return Attempt::AlreadyConnected;
      case RakNet::IS_PENDING:
      case RakNet::IS_CONNECTING:
        return Attempt::Started;
      default:
        return Attempt::Closing;
    }
  }

  void Send(std::span<const uint8_t> packet, Priority priority, Reliability reliability,
            uint8_t orderingChannel, const SystemAddress& target) override {
    // Only this reliability is dropped for a busy target. Packets of the others are always handed
    // to RakNet.
    if (reliability == Reliability::UnreliableSequenced && IsBusy(target)) return;
    m_Peer->Send(reinterpret_cast<const char*>(packet.data()), int(packet.size()),
                 PacketPriority(priority), PacketReliability(reliability), char(orderingChannel),
                 ToRakNet(target), false);
  }

  void BeginFrame() override {
    m_Peer->BeginFrame();
    m_IsBusy.clear();
  }
  void EndFrame() override { m_Peer->EndFrame(); }

  void Admit(const SystemAddress& client) override { m_Peer->Admit(ToRakNet(client)); }

  bool Receive(BitStream& packet, SystemAddress& sender) override {
    // Skipped packets do not end the loop, so false really means that nothing is left to read.
    while (RakNet::Packet* received = m_Peer->Receive()) {
      packet.Load({received->data, received->length});
      sender = FromRakNet(received->systemAddress);
      m_Peer->DeallocatePacket(received);
      // An empty packet gets 255, which is above 134 and so counts as a message.
      const Notice notice = Notice(packet.Bytes().empty() ? 255 : packet.Bytes()[0]);
      // Sent before the other end or the network thread knew that the link was closed.
      const bool isMessage = notice >= Notice(FirstMessageByte);
      if ((isMessage || notice == Notice::ConnectionRequestAccepted) && m_Closing.contains(sender))
        continue;
      // Ends the attempt at once instead of leaving its remaining tries to run.
      if (IsAboutKeys(notice)) m_Peer->CancelConnectionAttempt(ToRakNet(sender));
      // Notices from 17 to 133 end the wait for a closing link. For example, ConnectionLost (22)
      // removes the address, but ConnectionRequestAccepted (16) does not.
      if (notice > Notice::ConnectionRequestAccepted && notice < Notice(FirstMessageByte)) {
        m_Closing.erase(sender);
      }
      return true;
    }
    return false;
  }

  void Close(const SystemAddress& other) override {
    const RakNet::SystemAddress address = ToRakNet(other);
    const RakNet::ConnectionState state = m_Peer->GetConnectionState(address);
    // The server has not answered yet. Closing now would hit the result of this request or of the
    // next one.
    if (state == RakNet::IS_PENDING) return;
    // The network thread closes the link later. Until it reports that, the link counts as closing.
    if (state == RakNet::IS_CONNECTED || state == RakNet::IS_CONNECTING) m_Closing.insert(other);
    m_Peer->CloseConnection(address, true);
  }

  bool IsConnected(const SystemAddress& other) const override {
    // RakNet can still report a connection after Close, so the closing links are checked first.
    return !m_Closing.contains(other) &&
           m_Peer->GetConnectionState(ToRakNet(other)) == RakNet::IS_CONNECTED;
  }

  int Ping(const SystemAddress& other) const override {
    // RakNet returns -1 for an unknown address, which becomes 0 here.
    return std::max(0, m_Peer->GetAveragePing(ToRakNet(other)));
  }

  void Shutdown(int milliseconds) override { m_Peer->Shutdown(unsigned(milliseconds)); }

 private:
  // Whether more is on its way to the target than its line carries in time. What is soon sent anew
  // anyway, such as a position, would only delay everything else.
  bool IsBusy(const SystemAddress& target) {
    // With a lowest ping of 100 ms, the limit is 600 + 3 * 100 = 900 bytes, so a target with 901
    // unconfirmed bytes is busy.
    constexpr int Bytes = 600, BytesPerMillisecond = 3;
    // The entry starts as false and is measured only when it is new. It stays false if RakNet has
    // no statistics for the target.
    const auto [known, isNew] = m_IsBusy.try_emplace(target, false);
    RakNet::RakNetStatistics line;
    if (isNew && m_Peer->GetStatistics(ToRakNet(target), &line) != nullptr) {
      // The lowest ping is used because waiting data raises the average, and the limit would then
      // grow with the very delay that it should detect.
      const int ping = std::max(0, m_Peer->GetLowestPing(ToRakNet(target)));
      known->second = line.bytesInResendBuffer > uint64_t(Bytes + BytesPerMillisecond * ping);
    }
    return known->second;
  }

  RakNet::RakPeerInterface* m_Peer = RakNet::RakPeerInterface::GetInstance();
  // Real addresses are compared without their index, so Connect finds an entry even if the
  // caller's address has none.
  std::unordered_set<SystemAddress> m_Closing;
  std::unordered_map<SystemAddress, bool> m_IsBusy;  // in this frame
};

struct PeerMaker {
  std::function<std::unique_ptr<Peer>()> New = [] { return NewRakNetPeer(); };
};

}  // namespace

std::unique_ptr<Peer> NewRakNetPeer(int millisecondsUntilLost) {
  return std::make_unique<RakNetPeer>(millisecondsUntilLost);
}

std::unique_ptr<Peer> NewPeer() {
  return engine::Local<PeerMaker>().New();
}

// Affects only later calls of NewPeer. The function must not be empty, or NewPeer throws
// std::bad_function_call.
void UsePeers(std::function<std::unique_ptr<Peer>()> newPeer) {
  engine::Local<PeerMaker>().New = std::move(newPeer);
}

}  // namespace net

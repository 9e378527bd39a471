/*
 * Plays one end of the transport, driven by Receive: when the inbox is empty, Update sends
 * connection requests that are due, handles the datagrams that have arrived and then checks the
 * links. A request is met with an acceptance or a refusal; the acceptance connects the asking end,
 * whose NewIncomingConnection then connects the other. Packets and notices about links share one
 * inbox. A peer that does not call Receive makes no progress and can lose its links.
 */
#include "net/transport/MemoryPeer.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "net/transport/BitStream.h"

namespace net {
namespace {

constexpr double SecondsUntilLost = 10;
// A client that has not been admitted loses its link after this time even if it still answers.
constexpr double SecondsToBeAdmitted = 30;
constexpr uint16_t FirstFreePort = 50000;

}  // namespace

MemoryPeer::MemoryPeer(MemoryNetwork& network, uint32_t ip)
    : m_Network(network), m_Serial(++network.m_Serial) {
  m_Address.Ip = ip;
}

MemoryPeer::~MemoryPeer() {
  std::erase(m_Network.m_Peers, this);
}

std::string MemoryPeer::Start(const PeerOptions& options) {
  if (options.MaxConnections <= 0) return "it may have no connections at all";
  m_Address.Port = options.Port != 0 ? options.Port : FirstFreePort;
  while (m_Network.Find(m_Address) != nullptr) {
    if (options.Port != 0) return "port " + std::to_string(options.Port) + " is in use";
    ++m_Address.Port;
  }
  m_Options = options;
  // Ties the application's clock to the network's, so that applications with different clocks
  // share one time line. If the network is at 12 s and the application at 3 s here, Now gives 14
  // when the application reaches 5.
  m_StartedAt = m_Network.m_Latest;
  m_ApplicationTime = engine::Time::UnscaledNow();
  m_Network.m_InFlight.erase(m_Address);  // drops what arrived while nobody listened
  m_Network.m_Peers.push_back(this);
  return "";
}

double MemoryPeer::Now() const {
  const double now = m_StartedAt + engine::Time::UnscaledNow() - m_ApplicationTime;
  m_Network.m_Latest = std::max(m_Network.m_Latest, now);
  return now;
}

Peer::Attempt MemoryPeer::Connect(const SystemAddress& server, const std::string& password,
                                  int attempts, int millisecondsBetween,
                                  const std::optional<tunnel::Key>& /*serverKey*/) {
  if (const Link* link = Find(server)) {
    if (link->Is == State::Connected) return Attempt::AlreadyConnected;
    return link->Is == State::Joining ? Attempt::Started : Attempt::Closing;
  }
  // Without an answer, one more request than attempts goes out: with 2 attempts and 500 ms, at 0,
  // 0.5 and 1.0 s, and the failure follows at 1.5 s. While a request is pending, another call
  // changes nothing, not even the password.
  m_Requests.try_emplace(server, Request{++m_Network.m_Serial, password, attempts + 1,
                                         millisecondsBetween / 1000.0, Now()});
  return Attempt::Started;
}

void MemoryPeer::Send(std::span<const uint8_t> packet, Priority, Reliability reliability,
                      uint8_t orderingChannel, const SystemAddress& target) {
  Link* link = Find(target);
  if (link == nullptr || link->Is == State::Closing) return;
  Transmit(*link, {packet.begin(), packet.end()}, reliability, orderingChannel);
}

void MemoryPeer::Admit(const SystemAddress& client) {
  if (Link* link = Find(client)) link->IsAdmitted = true;
}

bool MemoryPeer::Receive(BitStream& packet, SystemAddress& sender) {
  if (m_Inbox.empty()) Update();
  while (!m_Inbox.empty()) {
    sender = m_Inbox.front().first;
    packet.Load(m_Inbox.front().second);
    m_Inbox.pop_front();
    const Link* link = Find(sender);
    // A closing link passes no more messages to the application, but notices still come through.
    // Messages of a link that is already gone are delivered too.
    const bool isMessage = !packet.Bytes().empty() && packet.Bytes()[0] >= FirstMessageByte;
    if (!isMessage || link == nullptr || link->Is != State::Closing) return true;
  }
  return false;
}

void MemoryPeer::Close(const SystemAddress& other) {
  Link* link = Find(other);
  if (link == nullptr || link->Is == State::Closing) return;
  // Being ordered on channel 0, the notice does not overtake earlier ordered packets there. The
  // link stays until Watch removes it, and until then Connect to this address returns Closing.
  Transmit(*link, {uint8_t(Notice::DisconnectionNotification)}, Reliability::ReliableOrdered, 0);
  link->Is = State::Closing;
  link->EndsAt = Now() + 2 * m_Network.Weather.Delay;
}

bool MemoryPeer::IsConnected(const SystemAddress& other) const {
  const Link* link = const_cast<MemoryPeer*>(this)->Find(other);
  return link != nullptr && link->Is == State::Connected;
}

int MemoryPeer::Ping(const SystemAddress& other) const {
  return IsConnected(other) ? int(m_Network.Weather.RoundTrip() * 1000) : 0;
}

void MemoryPeer::Shutdown(int) {
  // The notices must go out while the address and the links still exist. As the peer then leaves
  // the network, a lost notice is not repeated, and the other end finds out by its own timeout.
  for (auto& [index, link] : m_Links) Close(link.Address);
  std::erase(m_Network.m_Peers, this);
  m_Address.Port = 0;
  m_Links.clear();
  m_Requests.clear();
  m_Inbox.clear();
}

void MemoryPeer::Update() {
  if (!m_Address.IsReal()) return;
  const double now = Now();
  Ask(now);
  for (Datagram& datagram : m_Network.Fetch(now, m_Address)) Handle(datagram);
  Watch(now);
}

void MemoryPeer::Ask(double now) {
  for (auto request = m_Requests.begin(); request != m_Requests.end();) {
    auto& [server, asked] = *request;
    if (asked.NextAt > now) {
      ++request;
    } else if (asked.Left == 0) {
      Report(Notice::ConnectionAttemptFailed, server);
      request = m_Requests.erase(request);
    } else {
      --asked.Left;
      asked.NextAt = now + asked.SecondsBetween;
      // The network may lose or double this packet. Later rounds make up for a loss, and since
      // they repeat the same connection number, the server does not open a second link.
      m_Network.Post(now, server,
                     {Datagram::Kind::Request,
                      asked.Connection,
                      m_Serial,
                      m_Address,
                      Reliability::Unreliable,
                      0,
                      {},
                      {asked.Password.begin(), asked.Password.end()}});
      ++request;
    }
  }
}

void MemoryPeer::Handle(Datagram& datagram) {
  if (datagram.What == Datagram::Kind::Request) return Answer(datagram);
  const auto request = m_Requests.find(datagram.From);
  const bool isAnswer =
      request != m_Requests.end() && request->second.Connection == datagram.Connection;
  if (datagram.What == Datagram::Kind::Refusal) {
    if (!isAnswer) return;
    m_Requests.erase(request);
    Report(Notice(datagram.Bytes[0]), datagram.From);
    return;
  }
  Link* link = Find(datagram.From);
  // Data with the requested connection number means that the server has accepted. With jitter, an
  // unreliable packet may get here before the acceptance itself, so the link starts as Joining
  // whichever comes first.
  if (link == nullptr && isAnswer) {
    link = &AddLink(datagram);
    link->IsAdmitted = true;
    m_Requests.erase(request);
  }
  if (link != nullptr && link->Connection == datagram.Connection) Sort(*link, datagram);
}

void MemoryPeer::Answer(const Datagram& request) {
  auto refuse = [&](Notice notice) {
    m_Network.Post(Now(), request.From,
                   {Datagram::Kind::Refusal,
                    request.Connection,
                    m_Serial,
                    m_Address,
                    Reliability::Unreliable,
                    0,
                    {},
                    {uint8_t(notice)}});
  };
  for (const auto& [index, link] : m_Links) {
    // A repeated request; the answer is on its way.
    if (link.Connection == request.Connection) return;
    // The other end may have a new address, or it may have restarted at the old one.
    if (link.Address == request.From || link.Other == request.Sender) {
      return refuse(Notice::AlreadyConnected);
    }
  }
  // Outgoing and closing links count as well. The password is checked before anybody gives way, so
  // a wrong one costs no client its place.
  const bool isFull = int(m_Links.size()) >= m_Options.MaxIncoming;
  const Link* leaving = FindWhoGivesWay();
  if (isFull && leaving == nullptr) return refuse(Notice::NoFreeIncomingConnections);
  if (!std::equal(request.Bytes.begin(), request.Bytes.end(), m_Options.Password.begin(),
                  m_Options.Password.end())) {
    return refuse(Notice::InvalidPassword);
  }
  if (isFull) {
    // The displaced client gets no packet about this; its own Watch misses the link here and
    // reports the loss after 10 s.
    Report(Notice::ConnectionLost, leaving->Address);
    m_Links.erase(leaving->Address.systemIndex);
  }
  Transmit(AddLink(request), {uint8_t(Notice::ConnectionRequestAccepted)},
           Reliability::ReliableOrdered, 0);
}

void MemoryPeer::Sort(Link& link, Datagram& datagram) {
  const bool isSorted =
      datagram.Promise != Reliability::Unreliable && datagram.Promise != Reliability::Reliable;
  std::vector<std::vector<uint8_t>> ready;
  if (isSorted) {
    ready = link.Received[datagram.Channel].Receive(datagram.Order, std::move(datagram.Bytes));
  } else {
    ready.push_back(std::move(datagram.Bytes));
  }
  const uint16_t index = link.Address.systemIndex;
  for (auto& bytes : ready) {
    // One of the packets may be a notice that ends the link, and the rest is then dropped.
    if (m_Links.contains(index)) Deliver(m_Links[index], std::move(bytes));
  }
}

void MemoryPeer::Deliver(Link& link, std::vector<uint8_t> bytes) {
  // Copied because a disconnection erases the link, yet the application still receives the notice
  // with this address.
  const SystemAddress sender = link.Address;
  // An empty packet has no first byte to read, so it takes a value that falls through to the
  // default.
  switch (bytes.empty() ? Notice::Timestamp : Notice(bytes[0])) {
    case Notice::ConnectionRequestAccepted:
      link.Is = State::Connected;
      Transmit(link, {uint8_t(Notice::NewIncomingConnection)}, Reliability::ReliableOrdered, 0);
      break;
    case Notice::NewIncomingConnection:
      link.Is = State::Connected;
      break;
    case Notice::DisconnectionNotification:
      m_Links.erase(sender.systemIndex);
      break;
    default:
      break;
  }
  m_Inbox.emplace_back(sender, std::move(bytes));
}

void MemoryPeer::Watch(double now) {
  for (auto entry = m_Links.begin(); entry != m_Links.end();) {
    Link& link = entry->second;
    const MemoryPeer* other = m_Network.Find(link.Address);
    // No packets are exchanged to keep a link alive. It counts as answered if the peer at that
    // address is still the same object, the line is not cut and that peer holds the same
    // connection back to this address. A restarted or moved peer fails this, and the link is lost
    // 10 s after the last answer.
    const bool isAnswered =
        other != nullptr && other->m_Serial == link.Other &&
        !m_Network.IsCut(m_Address, link.Address) &&
        std::any_of(other->m_Links.begin(), other->m_Links.end(), [&](const auto& theirs) {
          return theirs.second.Connection == link.Connection && theirs.second.Address == m_Address;
        });
    // Whoever has slept too long finds the link lost, as with the real transport.
    const bool isLost = now - link.HeardAt >= SecondsUntilLost ||
                        (!link.IsAdmitted && now - link.Since >= SecondsToBeAdmitted);
    if (isAnswered) link.HeardAt = now;
    const bool isClosed = link.Is == State::Closing && now >= link.EndsAt;
    if (!isLost && !isClosed) {
      ++entry;
      continue;
    }
    Report(isClosed ? Notice::DisconnectionNotification : Notice::ConnectionLost, link.Address);
    entry = m_Links.erase(entry);
  }
}

void MemoryPeer::Report(Notice notice, const SystemAddress& about) {
  m_Inbox.emplace_back(about, std::vector{uint8_t(notice)});
}

void MemoryPeer::Transmit(Link& link, std::vector<uint8_t> bytes, Reliability reliability,
                          uint8_t channel) {
  // Sorted packets take the next number of their channel as they are posted, and the other end's
  // Sort relies on it. Channels count separately, so a gap in one does not hold up another.
  const bool isSorted =
      reliability != Reliability::Unreliable && reliability != Reliability::Reliable;
  m_Network.Post(
      Now(), link.Address,
      {Datagram::Kind::Data, link.Connection, m_Serial, m_Address, reliability, channel,
       isSorted ? link.Sent[channel].Next(reliability) : PacketOrder(), std::move(bytes)});
}

MemoryPeer::Link* MemoryPeer::Find(const SystemAddress& address) {
  const auto found = std::find_if(m_Links.begin(), m_Links.end(), [&](const auto& entry) {
    return entry.second.Address == address;
  });
  return found == m_Links.end() ? nullptr : &found->second;
}

MemoryPeer::Link* MemoryPeer::FindWhoGivesWay() {
  Link* oldest = nullptr;
  for (auto& [index, link] : m_Links) {
    // Connection numbers come from a rising counter of the whole network, so the lowest belongs to
    // the client that asked first. Links that are still joining are passed over.
    const bool isOlder = oldest == nullptr || link.Connection < oldest->Connection;
    if (link.Is == State::Connected && !link.IsAdmitted && isOlder) oldest = &link;
  }
  return oldest;
}

MemoryPeer::Link& MemoryPeer::AddLink(const Datagram& first) {
  // Takes the lowest free index: with 0 and 2 in use, the new link gets 1.
  uint16_t index = 0;
  while (m_Links.contains(index)) ++index;
  Link& link = m_Links[index];
  link.Connection = first.Connection;
  link.Other = first.Sender;
  link.Address = first.From;
  link.Address.systemIndex = index;
  link.Since = link.HeardAt = Now();
  return link;
}

}  // namespace net

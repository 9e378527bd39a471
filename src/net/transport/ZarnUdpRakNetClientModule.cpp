/*
 * Keeps one link for each channel and moves it forward in UpdateModule, which first works through
 * the received packets and then starts the attempts that are due. Connect only records what is
 * wanted. Try finds the server's address, starts the peer and asks it to connect; the answer
 * arrives as a notice through Process and ProcessNotice and leads to Accept, TryAgain or Fail.
 * Packets with a message byte go through HandOver to the manager of their feature. The channels
 * share one peer. Init must come first, because Try reads the configuration.
 */
#include "net/transport/ZarnUdpRakNetClientModule.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnClassUtility.h"
#include "framework/core/ZarnFramework.h"
#include "net/transport/Notice.h"
#include "net/transport/Peer.h"
#include "net/tunnel/KeyFiles.h"

namespace net {
namespace {

using engine::Callback;
using State = ZarnNetworkConnectionState;

// As TryAt, this lies after every possible time, so UpdateModule leaves the link alone.
// ProcessNotice compares with it to recognise an attempt that still waits for its answer.
constexpr double Never = std::numeric_limits<double>::infinity();
constexpr double BusySeconds = 1;  // the wait before asking a busy server again

double Now() {
  return engine::Time::UnscaledNow();
}

// For the log: "Channel 1 (battle server, 10.0.0.1:7777)".
std::string NameOf(int channel) {
  // The table is read at the time of logging, so after Redirect the text names the new server.
  const ZarnNetworkInformation& entry = ZarnUdpRakNetConstant::NetworkAddress()[channel];
  return "Channel " + std::to_string(channel) + " (" + entry.Description + ", " + entry.Ip + ":" +
         std::to_string(entry.Port) + ")";
}

}  // namespace

REGISTER_CLASS(ZarnUdpRakNetClientModule, "Zarn.Core.Network.ZarnUdpRakNetClientModule");

ZarnUdpRakNetClientModule::ZarnUdpRakNetClientModule() = default;
// Defined here because the header only declares Peer, and the unique_ptr needs the complete type
// to delete it.
ZarnUdpRakNetClientModule::~ZarnUdpRakNetClientModule() = default;

void ZarnUdpRakNetClientModule::Init(const Shared<ZarnNetworkConfig>& config) {
  m_Config = config;
  const auto self = engine::Ref<ZarnUdpRakNetClientModule>(this);
  m_Managers.Create(self);
  // The step tests the module and the peer on each run, because the peer exists only from the
  // first successful StartPeer until Shutdown.
  engine::Application::Current().AddStep(engine::Phase::EndOfFrame, [self] {
    if (self && self->m_RakNetClient) self->m_RakNetClient->EndFrame();
  });
  const auto& entries = config->NetworkList();
  for (int channel = 0; channel < entries.Count(); ++channel) {
    // The position in the list is the channel number, so skipped entries still count.
    if (!entries[channel].AutoConnect() || entries[channel].Name != GetClass()->FullName())
      continue;
    // Accept sets CONNECTED before it calls this, so the channel then moves straight on to
    // LOGGED_IN. Listeners of OnConnectSuccess run earlier and still see CONNECTED.
    Connect(channel, [this, channel] { ChangeModuleState(channel, State::LOGGED_IN); });
  }
}

// A handler or callback may call this in the middle of UpdateModule. That works because the loops
// there test the peer before each packet and look up each link again instead of keeping iterators.
void ZarnUdpRakNetClientModule::Shutdown() {
  if (m_RakNetClient) {
    m_RakNetClient->Shutdown(300);
    m_RakNetClient = nullptr;
    if (const auto framework = framework::ZarnFramework::Existing()) framework->ServerDisconnect();
  }
  m_Links.clear();
  m_Managers.Clear();
}

void ZarnUdpRakNetClientModule::Connect(int channel, Callback<> success, Callback<> failure) {
  Connect(channel, ZarnUdpRakNetConstant::RetryCount, ZarnUdpRakNetConstant::ConnectionTimeOut,
          std::move(success), std::move(failure));
}

void ZarnUdpRakNetClientModule::Connect(int channel, int attempts, int millisecondsBetween,
                                        Callback<> success, Callback<> failure) {
  ZarnUdpRakNetConstant::NetworkAddress()[channel];  // throws if there is no such channel
  Link& link = m_Links[channel];
  if (success) link.Success = std::move(success);
  if (failure) link.Failure = std::move(failure);
  link.State = State::CONNECTING;
  link.IsTrying = true;
  // A server that has just closed the connection is given time first. If it closed at 10.0 s,
  // BusyUntil is 11.0, so a Connect at 10.2 is tried at 11.0, and one at 12.0 in the next update.
  link.TryAt = std::max(Now(), link.BusyUntil);
  // Try divides by this value, so it must not be 0.
  link.MillisecondsBetween = std::max(1, millisecondsBetween);
  // A lookup left from an earlier call may be for another host, for example after Redirect.
  link.HostLookup = nullptr;
  // Must follow the assignment of MillisecondsBetween, from which the deadline is computed.
  Prolong(channel, attempts);
}

// Moves only the deadline: 6 attempts at 1000 ms end 6 seconds from now. An attempt that the peer
// has already started keeps its own count; if it ends sooner, TryAgain sees the new deadline and
// can start another.
void ZarnUdpRakNetClientModule::Prolong(int channel, int attempts) {
  Link& link = m_Links[channel];
  link.GiveUpAt = Now() + attempts * link.MillisecondsBetween / 1000.0;
}

void ZarnUdpRakNetClientModule::Disconnect(int channel) {
  const auto found = m_Links.find(channel);
  if (found == m_Links.end()) return;
  Link& link = found->second;
  // The state is not changed here. ProcessNotice sets it when the closing notice arrives.
  link.IsTrying = false;
  if (!link.Address) return;
  // Former lets Process still match the closing notice to this channel after the address is gone.
  link.Former = std::exchange(link.Address, SystemAddress());
  // A connection that is still being set up is closed when the server accepts it.
  const bool isShared = std::any_of(m_Links.begin(), m_Links.end(), [&](const auto& other) {
    // This link's own address is already empty, so a match means that another channel uses the
    // same server. Closing would cut that one off too.
    return other.second.Address == link.Former;
  });
  if (m_RakNetClient && !isShared) m_RakNetClient->Close(link.Former);
}

void ZarnUdpRakNetClientModule::Redirect(int channel, const std::string& ip, uint16_t port,
                                         Callback<> success, Callback<> failure) {
  Redirect(channel, ip, port, ZarnUdpRakNetConstant::RetryCount,
           ZarnUdpRakNetConstant::ConnectionTimeOut, std::move(success), std::move(failure));
}

void ZarnUdpRakNetClientModule::Redirect(int channel, const std::string& ip, uint16_t port,
                                         int attempts, int millisecondsBetween, Callback<> success,
                                         Callback<> failure) {
  // Must come before Connect, because it clears the IsTrying that Connect sets.
  Disconnect(channel);
  ZarnNetworkInformation& entry = ZarnUdpRakNetConstant::NetworkAddress()[channel];
  // Only the address and port change. The entry keeps Crypto and PublicKey, so an encrypted
  // channel expects the same key from the new server.
  entry.Ip = ip;
  entry.Port = port;
  Connect(channel, attempts, millisecondsBetween, std::move(success), std::move(failure));
}

// Asks the peer instead of looking at the link's state, which ChangeModuleState can set to
// anything.
bool ZarnUdpRakNetClientModule::IsConnected(int channel) {
  const SystemAddress address = GetAddress(channel);
  return address && m_RakNetClient && m_RakNetClient->IsConnected(address);
}

int ZarnUdpRakNetClientModule::GetPing(int channel) const {
  const SystemAddress address = GetAddress(channel);
  // 0 also stands for a channel without an address, so it does not prove a fast connection.
  return address && m_RakNetClient ? m_RakNetClient->Ping(address) : 0;
}

SystemAddress ZarnUdpRakNetClientModule::GetAddress(int channel) const {
  const auto found = m_Links.find(channel);
  return found == m_Links.end() ? SystemAddress() : found->second.Address;
}

State ZarnUdpRakNetClientModule::GetState(int channel) const {
  const auto found = m_Links.find(channel);
  return found == m_Links.end() ? State::DISCONNECT : found->second.State;
}

void ZarnUdpRakNetClientModule::ChangeModuleState(int channel, State state) {
  // A channel without a link gets one here. Its address is empty, so GetAddress and ConnectionList
  // still treat it as not connected.
  m_Links[channel].State = state;
}

std::vector<std::string> ZarnUdpRakNetClientModule::ConnectionList() const {
  std::vector<std::string> list;
  for (const auto& [channel, link] : m_Links) {
    if (link.Address) list.push_back(link.Address.ToString() + "-" + engine::EnumText(link.State));
  }
  return list;
}

void ZarnUdpRakNetClientModule::Send(const ZarnUdpRakNetId& id, const ZarnIUdpRakNetMessage& record,
                                     int channel, Reliability reliability) {
  // An address does not mean that the connection is complete: Try sets it before the server has
  // accepted.
  const SystemAddress address = GetAddress(channel);
  if (address && m_RakNetClient) {
    m_RakNetClient->Send(Encode(id, record).Bytes(), Priority::High, reliability, 0, address);
  } else if (const auto manager = GetManager(id.SystemId)) {
    // The manager is told during this call, not in the next update.
    manager->OnError(id.MessageId.ToByte(), int(ZarnNetworkRespondStatus::NotConnected));
  }
}

void ZarnUdpRakNetClientModule::UpdateModule() {
  if (m_RakNetClient) m_RakNetClient->BeginFrame();
  SystemAddress sender;
  // A handler may shut this module down.
  while (m_RakNetClient && m_RakNetClient->Receive(m_CachedInBitStream, sender)) {
    engine::Guard([&] { Process(sender); });
  }
  // The channels are collected first, because Try can run callbacks that change m_Links while it
  // would still be iterated.
  std::vector<int> due;
  for (const auto& [channel, link] : m_Links) {
    if (link.IsTrying && link.TryAt <= Now()) due.push_back(channel);
  }
  for (int channel : due) {
    const auto found = m_Links.find(channel);
    // A callback of an earlier channel in this list may have disconnected this one or shut the
    // module down.
    if (found == m_Links.end() || !found->second.IsTrying) continue;
    engine::Guard([&] { Try(channel, found->second); });
  }
}

void ZarnUdpRakNetClientModule::Try(int channel, Link& link) {
  SystemAddress server;
  // While the lookup runs, TryAt stays in the past, so UpdateModule comes back here in the next
  // frame.
  if (!FindServer(channel, link, server)) return;
  // The host name may now lead to another address than before. Disconnect closes the old
  // connection but also ends the attempt, so IsTrying is set again.
  if (link.Address && link.Address != server) {
    Disconnect(channel);
    link.IsTrying = true;
  }
  // Set before the peer connects, because Process finds the channel of a notice by this address.
  link.Address = server;
  if (!StartPeer()) return Fail(channel, "this machine opens no port");
  const ZarnNetworkInformation& entry = ZarnUdpRakNetConstant::NetworkAddress()[channel];
  std::optional<tunnel::Key> serverKey;
  try {
    if (entry.Crypto) serverKey = tunnel::LoadPublicKey(entry.PublicKey);
  } catch (const std::runtime_error& error) {
    // A key that cannot be loaded ends the attempt at once instead of using up the remaining time.
    return Fail(channel, error.what());
  }
  const double milliseconds = (link.GiveUpAt - Now()) * 1000;
  // Fills the time that is left, rounded up: with 2.5 s to go and 1000 ms between attempts, the
  // peer makes 3.
  const int attempts = int(std::ceil(milliseconds / link.MillisecondsBetween));
  switch (m_RakNetClient->Connect(server, m_Config->ConnectionPassword, attempts,
                                  link.MillisecondsBetween, serverKey)) {
    case Peer::Attempt::Started:
      // From here on, only a notice moves the link forward.
      link.TryAt = Never;
      break;
    // Happens for instance when another channel already uses this server. No notice would follow,
    // so the link is accepted here.
    case Peer::Attempt::AlreadyConnected:
      Accept(channel);
      break;
    // TryAt is left as it is, so the next update asks again until the deadline.
    case Peer::Attempt::Closing:
      if (Now() >= link.GiveUpAt) Fail(channel, "the former connection does not end");
      break;
    case Peer::Attempt::Refused:
      Fail(channel, "the transport refuses this address");
      break;
  }
}

// Returns whether the server's address is known. Reports an error if the settings make a connection
// impossible.
bool ZarnUdpRakNetClientModule::FindServer(int channel, Link& link, SystemAddress& server) {
  const ZarnNetworkInformation& entry = ZarnUdpRakNetConstant::NetworkAddress()[channel];
  if (m_Config->ConnectionPassword.size() > Peer::MaxPassword) {
    Fail(channel, "the connection password is too long");
    return false;
  }
  if (entry.Port == 0) {
    Fail(channel, "no port is configured");
    return false;
  }
  // A numeric address needs no lookup.
  if (SystemAddress::Parse(entry.Ip, entry.Port, server)) return true;
  if (!link.HostLookup) {
    // The lookup runs as a task so that the frame does not wait for it. The host is copied,
    // because Redirect may change the entry meanwhile.
    link.HostLookup = engine::StartTask(
        [host = entry.Ip] { return framework::ZarnClassUtility::DNSLookup(host); });
  }
  if (link.HostLookup->IsDone()) {
    // Taking the task out of the link makes the next attempt start a new lookup instead of reading
    // this result again.
    const std::string address = std::exchange(link.HostLookup, nullptr)->Result();
    if (SystemAddress::Parse(address, entry.Port, server)) return true;
    // Without reception, no host is found.
    TryAgain(channel, BusySeconds, "there is no such host");
  } else if (Now() >= link.GiveUpAt) {
    Fail(channel, "the host's address could not be found in time");
  }
  return false;
}

bool ZarnUdpRakNetClientModule::StartPeer() {
  if (m_RakNetClient) return true;
  std::unique_ptr<Peer> peer = NewPeer();
  const std::string reason = peer->Start({.IsPacedByFrames = true});
  if (!reason.empty()) {
    engine::LogError("No connections: " + reason);
    return false;
  }
  // Stored only after a successful start, so that after a failure the next Connect begins with a
  // new peer.
  m_RakNetClient = std::move(peer);
  return true;
}

void ZarnUdpRakNetClientModule::TryAgain(int channel, double seconds, const std::string& reason) {
  Link& link = m_Links[channel];
  const double attempt = std::max(seconds, link.MillisecondsBetween / 1000.0);
  // A retry must leave room before the deadline for its wait or for one interval, whichever is
  // longer. With 1000 ms between attempts and 0.8 s left, the link fails now; with 3 s left, it
  // tries again after the given seconds.
  if (Now() + attempt >= link.GiveUpAt) return Fail(channel, reason);
  link.TryAt = Now() + seconds;
}

void ZarnUdpRakNetClientModule::Accept(int channel) {
  Link& link = m_Links[channel];
  // The link is brought up to date before the event and the callback, because either may call
  // Connect, Disconnect or Shutdown, and after a Shutdown this reference is no longer valid.
  link.IsTrying = false;
  link.State = State::CONNECTED;
  link.Failure = nullptr;
  const Callback<> success = link.Success.Take();
  engine::LogMessage(NameOf(channel) + " is connected");
  OnConnectSuccess(channel);
  success();
}

void ZarnUdpRakNetClientModule::Fail(int channel, const std::string& reason) {
  Link& link = m_Links[channel];
  link.IsTrying = false;
  link.State = State::DISCONNECT;
  link.Success = nullptr;
  // Taken out before the events, so that a Connect from one of their listeners can store new
  // callbacks without having them called for this failure.
  const Callback<> failure = link.Failure.Take();
  engine::LogWarning(NameOf(channel) + " could not be connected: " + reason);
  OnConnectFailed(channel);
  failure ? failure() : OnUnattendedConnectFailed(channel);
}

void ZarnUdpRakNetClientModule::Process(const SystemAddress& sender) {
  if (m_CachedInBitStream.Bytes().empty()) return;
  const uint8_t first = m_CachedInBitStream.Bytes()[0];
  if (first >= FirstMessageByte) return HandOver(sender);
  // Several channels may share the sender. They are collected first, because the callbacks in
  // ProcessNotice may change m_Links.
  std::vector<int> channels;
  for (const auto& [channel, link] : m_Links) {
    // The former address counts only while there is no new one. After a Redirect from one server
    // to another, a late notice from the first therefore cannot disturb the link once Try has set
    // the second address.
    if (link.Address == sender || (!link.Address && link.Former == sender)) {
      channels.push_back(channel);
    }
  }
  const Notice notice = Notice(first);
  const bool isWanted = std::any_of(channels.begin(), channels.end(),
                                    [&](int channel) { return bool(GetAddress(channel)); });
  // The channel was disconnected while the connection was being set up. A match through Former
  // alone has no address and so does not make the connection wanted.
  if (notice == Notice::ConnectionRequestAccepted && !isWanted) m_RakNetClient->Close(sender);
  for (int channel : channels) ProcessNotice(channel, notice);
}

void ZarnUdpRakNetClientModule::ProcessNotice(int channel, Notice notice) {
  const auto found = m_Links.find(channel);
  if (found == m_Links.end()) return;
  Link& link = found->second;
  // True only between the peer's start of an attempt and its answer. Refusals at other times
  // belong to an attempt that is already over and are ignored.
  const bool isPending = link.IsTrying && link.TryAt == Never;
  switch (notice) {
    case Notice::ConnectionRequestAccepted:
      // This does not ask for isPending: an acceptance is welcome even if a retry is already
      // planned.
      if (link.IsTrying && link.Address) Accept(channel);
      break;
    case Notice::ConnectionAttemptFailed:
      // The notice may belong to an earlier attempt that gave up sooner.
      if (isPending) TryAgain(channel, 0, "the server does not answer");
      break;
    case Notice::AlreadyConnected:
      // This happens when a phone changes its network: the server still holds the old link.
      if (isPending) TryAgain(channel, BusySeconds, "the server still holds an earlier connection");
      break;
    case Notice::NoFreeIncomingConnections:
      if (isPending) TryAgain(channel, BusySeconds, "the server is full");
      break;
    // Waiting does not help against a ban, a wrong password, another protocol version or
    // unsuitable encryption, so these cases fail at once, while a full or busy server is asked
    // again.
    case Notice::ConnectionBanned:
      if (isPending) Fail(channel, "the server has banned this address");
      break;
    case Notice::InvalidPassword:
      if (isPending) Fail(channel, "the connection password is wrong");
      break;
    case Notice::IncompatibleProtocolVersion:
      if (isPending) Fail(channel, "the server speaks another version of the transport");
      break;
    case Notice::IpRecentlyConnected:
      if (isPending) TryAgain(channel, BusySeconds, "too many connections from this address");
      break;
    case Notice::RemoteSystemRequiresPublicKey:
      if (isPending) Fail(channel, "the server wants an encrypted connection");
      break;
    case Notice::OurSystemRequiresSecurity:
      if (isPending) Fail(channel, "the server does not encrypt, and this connection must be");
      break;
    case Notice::PublicKeyMismatch:
      if (isPending) Fail(channel, "the server has another key than the one that is configured");
      break;
    case Notice::DisconnectionNotification:
      // While a new connection is being set up, this notice belongs to the previous one, or the
      // server has rejected the new one early.
      if (link.IsTrying) {
        if (isPending) TryAgain(channel, 0, "the server ends the connection");
        break;
      }
      link.State = State::DISCONNECT;
      // The address is empty if Disconnect was called here. Then there is no warning and no
      // waiting time for the next Connect, but the event below is raised all the same.
      if (link.Address) {
        engine::LogWarning(NameOf(channel) + " was closed by the server");
        link.BusyUntil = Now() + BusySeconds;
      }
      OnDisconnectNotification(channel);
      break;
    case Notice::ConnectionLost:
      // A loss means nothing for a link that was closed on purpose or is already being set up
      // anew.
      if (link.IsTrying || !link.Address) break;
      link.State = State::DISCONNECT;
      engine::LogWarning(NameOf(channel) + " has lost its connection");
      OnConnectionLost(channel);
      break;
    // In RakNet, the two remote notices tell of another system's connection, so the state of this
    // link stays as it is.
    case Notice::RemoteDisconnectionNotification:
      OnRemoteDisconnectNotification(channel);
      break;
    case Notice::RemoteConnectionLost:
      OnConnectionLost(channel);
      break;
    default:
      break;
  }
}

void ZarnUdpRakNetClientModule::HandOver(const SystemAddress& sender) {
  // Unlike in Process, the former address counts even beside a new one, so messages that were
  // still under way when the channel changed servers are delivered.
  const bool isKnown = std::any_of(m_Links.begin(), m_Links.end(), [&](const auto& entry) {
    return entry.second.Address == sender || entry.second.Former == sender;
  });
  if (!isKnown) return;
  // Takes the id off the stream, so it must come before OnReceive, which reads the record behind
  // it.
  const ZarnUdpRakNetId id = ReadHead();
  const auto manager = GetManager(id.SystemId);
  if (!manager) return;
  try {
    manager->OnReceive(id.MessageId.ToByte(), m_CachedInBitStream);
  } catch (...) {
    // A message that cannot be read or handled is reported, and the connection stays open.
    ReportFailure(id, sender);
  }
}

}  // namespace net

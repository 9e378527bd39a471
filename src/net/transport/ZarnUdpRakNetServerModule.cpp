/*
 * Runs the battle server's peer and keeps the list of connected players. Connect opens the port
 * through Listen. After that, UpdateModule takes in the received packets: Process gives notices to
 * ProcessNotice, which adds and removes clients, and messages to HandOver, which charges the
 * sender's budget before the feature's manager gets them. The client list is shared by these
 * steps: messages from addresses outside it are dropped, and broadcasts go only to its members.
 * Init must come first, because Listen reads the configuration.
 */
#include "net/transport/ZarnUdpRakNetServerModule.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "net/transport/Notice.h"
#include "net/transport/Peer.h"
#include "net/transport/Port.h"
#include "net/transport/ZarnUdpRakNetConstant.h"
#include "net/tunnel/KeyFiles.h"

namespace net {
namespace {

// The default number of players; the option -max replaces it.
constexpr int MostPlayers = 50;
// Extra places for connections that are just closing or have not sent the password yet. If all
// places are taken, a newcomer replaces one that has not sent the password.
constexpr int SparePlaces = 16;

uint16_t ToUshort(const std::string& option, const std::string& value) {
  if (const auto number = TryParsePort(value)) return *number;
  // Listen catches this and returns the text as the reason why the server does not start.
  throw std::invalid_argument(option + " takes a number from 0 to 65535, not \"" + value + "\"");
}

// Example: "-serverport 7777 -password x -max 50". If an option is repeated, the last one counts.
void ReadCommandLine(const std::vector<std::string>& arguments, PeerOptions& options) {
  // Moves on by one argument, not by pairs, because unknown options may stand without a value.
  // Writing i + 1 on the left also keeps an empty list from wrapping around, as size() - 1 would.
  for (std::size_t i = 0; i + 1 < arguments.size(); ++i) {
    const std::string& option = arguments[i];
    const std::string& value = arguments[i + 1];
    if (option == "-serverport") options.Port = ToUshort(option, value);
    if (option == "-password") options.Password = value;
    if (option == "-max") options.MaxIncoming = ToUshort(option, value);
  }
}

tunnel::KeyPair LoadKeys(const ZarnNetworkInformation& entry) {
  const tunnel::KeyPair keys = tunnel::LoadPrivateKey(entry.PrivateKey);
  // A wrong pair stops the server at its start. Otherwise it would show only later, when clients
  // that hold the public key try to connect.
  if (tunnel::LoadPublicKey(entry.PublicKey) == keys.Public) return keys;
  throw std::runtime_error("\"" + entry.PublicKey + "\" and \"" + entry.PrivateKey +
                           "\" do not belong together");
}

}  // namespace

REGISTER_CLASS(ZarnUdpRakNetServerModule, "Zarn.Core.Network.ZarnUdpRakNetServerModule");

ZarnUdpRakNetServerModule::ZarnUdpRakNetServerModule() = default;
ZarnUdpRakNetServerModule::~ZarnUdpRakNetServerModule() = default;

void ZarnUdpRakNetServerModule::Init(const Shared<ZarnNetworkConfig>& config) {
  m_Config = config;
  const auto self = engine::Ref<ZarnUdpRakNetServerModule>(this);
  m_Managers.Create(self);
  // Runs at the end of the frame, after everything that may send.
  engine::Application::Current().AddStep(engine::Phase::EndOfFrame, [self] {
    if (self && self->m_RakNetServer) self->m_RakNetServer->EndFrame();
  });
  const auto& entries = config->NetworkList();
  for (int channel = 0; channel < entries.Count(); ++channel) {
    if (!entries[channel].AutoConnect() || entries[channel].Name != GetClass()->FullName())
      continue;
    Connect(0, channel, nullptr);
  }
}

void ZarnUdpRakNetServerModule::Shutdown() {
  Disconnect(0);
  m_Managers.Clear();
}

void ZarnUdpRakNetServerModule::Connect(int, int channel, engine::Callback<> success,
                                        engine::Callback<> failure) {
  // There is one peer for the whole module. If it is already listening, another Connect succeeds
  // at once and the entry of its channel is not opened.
  const std::string reason = m_RakNetServer ? "" : Listen(channel);
  m_IsReady = reason.empty();
  if (!m_IsReady) engine::LogError("The server cannot listen for players: " + reason);
  (m_IsReady ? success : failure)();
}

std::string ZarnUdpRakNetServerModule::Listen(int channel) {
  const ZarnNetworkInformation& entry = ZarnUdpRakNetConstant::NetworkAddress()[channel];
  PeerOptions options;
  options.Port = entry.Port;
  options.MaxIncoming = MostPlayers;
  options.Password = m_Config->ConnectionPassword;
  try {
    if (entry.Crypto) options.Keys = LoadKeys(entry);
    // Comes after the values of the entry and the configuration, so the command line wins over
    // them. It is inside the try because a bad number throws.
    ReadCommandLine(engine::Application::Current().Options().Arguments, options);
  } catch (const std::exception& error) {
    return error.what();
  }
  // Must follow the command line, which can change MaxIncoming: 50 players give 66 places, and
  // "-max 20" gives 36.
  options.MaxConnections = options.MaxIncoming + SparePlaces;
  options.IsPacedByFrames = true;
  // The password is checked only now because it may come from the command line.
  if (options.Password.size() > Peer::MaxPassword) return "the connection password is too long";
  std::unique_ptr<Peer> peer = NewPeer();
  const std::string reason = peer->Start(options);
  if (!reason.empty()) return reason;
  // Stored only after a successful start, so that a later Connect can try again after a failure.
  m_RakNetServer = std::move(peer);
  engine::LogMessage("Listening on port " + std::to_string(m_RakNetServer->Port()) + " for up to " +
                     std::to_string(options.MaxIncoming) + " players");
  return "";
}

// The argument is ignored, and all players are cut off. The list is emptied without raising
// OnClientDisconnect for them.
void ZarnUdpRakNetServerModule::Disconnect(int) {
  m_IsReady = false;
  m_Clients.clear();
  if (!m_RakNetServer) return;
  m_RakNetServer->Shutdown(300);
  m_RakNetServer = nullptr;
  if (const auto framework = framework::ZarnFramework::Existing()) framework->ServerDisconnect();
}

// Only the peer is told. The client stays in the list until a notice about it reaches
// ProcessNotice.
void ZarnUdpRakNetServerModule::CloseConnection(const SystemAddress& address) {
  if (m_RakNetServer && address.IsReal()) m_RakNetServer->Close(address);
}

void ZarnUdpRakNetServerModule::Send(const ZarnUdpRakNetId& id, const ZarnIUdpRakNetMessage& record,
                                     const SystemAddress& address, bool isBroadcast,
                                     Reliability reliability) {
  // A single recipient is sent as a list of one. The view points to the caller's address, which
  // lasts until the call returns.
  if (!isBroadcast) return Send(id, record, {&address, 1}, reliability);
  if (!m_RakNetServer || m_Clients.empty()) return;
  const auto packet = Encode(id, record).Bytes();
  for (const Client& client : m_Clients) {
    // Without a HearsBroadcasts function, all clients except the given address get the packet.
    // With one, it also leaves out those it refuses.
    if (client.Address == address || (HearsBroadcasts && !HearsBroadcasts(client.Address)))
      continue;
    m_RakNetServer->Send(packet, Priority::High, reliability, 0, client.Address);
  }
}

void ZarnUdpRakNetServerModule::Send(const ZarnUdpRakNetId& id, const ZarnIUdpRakNetMessage& record,
                                     std::span<const SystemAddress> addresses,
                                     Reliability reliability) {
  if (!m_RakNetServer || addresses.empty()) return;
  const auto packet = Encode(id, record).Bytes();
  for (const SystemAddress& address : addresses) {
    // One unusable address is skipped and does not keep the others from getting the packet.
    if (!address.IsReal()) continue;
    m_RakNetServer->Send(packet, Priority::High, reliability, 0, address);
  }
}

void ZarnUdpRakNetServerModule::UpdateModule() {
  if (m_RakNetServer) m_RakNetServer->BeginFrame();
  SystemAddress sender;
  // A handler may shut this module down.
  while (m_RakNetServer && m_RakNetServer->Receive(m_CachedInBitStream, sender)) {
    engine::Guard([&] { Process(sender); });
  }
  // One of the handlers above may have closed the server.
  if (!m_RakNetServer) return;
  // Whoever receives broadcasts has registered.
  for (const Client& client : m_Clients) {
    // This comes after the packets, so a player whom a handler has just registered is admitted in
    // the same frame.
    if (!HearsBroadcasts || HearsBroadcasts(client.Address)) m_RakNetServer->Admit(client.Address);
  }
}

void ZarnUdpRakNetServerModule::Process(const SystemAddress& sender) {
  if (m_CachedInBitStream.Bytes().empty()) return;
  const uint8_t first = m_CachedInBitStream.Bytes()[0];
  if (first >= FirstMessageByte) {
    HandOver(sender);
  } else {
    ProcessNotice(sender, Notice(first));
  }
}

void ZarnUdpRakNetServerModule::ProcessNotice(const SystemAddress& sender, Notice notice) {
  // Anybody can connect, leave and send pings at any rate, so the log is limited.
  const auto log = [&](const std::string& line) {
    if (m_PacketLog.Allows()) engine::LogMessage(line);
  };
  switch (notice) {
    case Notice::NewIncomingConnection:
      // Added before the event, so that a broadcast from a listener can already reach the
      // newcomer.
      m_Clients.push_back({sender, RequestBudget(engine::Time::UnscaledNow())});
      log("ID_NEW_INCOMING_CONNECTION: a player has come from " + sender.ToString());
      OnClientConnect(sender);
      break;
    case Notice::DisconnectionNotification:
      // A second notice for the same address finds no client and raises no second event. The
      // client is removed before the event, so broadcasts from a listener no longer go to it.
      if (!RemoveClient(sender)) break;
      log("The player at " + sender.ToString() + " has left");
      OnClientDisconnect(sender);
      break;
    case Notice::ConnectionLost:
      if (!RemoveClient(sender)) break;
      OnClientConnectionLost(sender);
      log("ID_CONNECTION_LOST: the player at " + sender.ToString() + " no longer answers");
      break;
    case Notice::NoFreeIncomingConnections:
      log("Too many connections are being set up at once; the one from " + sender.ToString() +
          " was dropped");
      break;
    case Notice::ConnectedPing:
    case Notice::UnconnectedPing:
      log("Ping from " + sender.ToString());
      break;
    default:
      // A server receives no other notices.
      break;
  }
}

std::vector<ZarnUdpRakNetServerModule::Client>::iterator ZarnUdpRakNetServerModule::FindClient(
    const SystemAddress& address) {
  // The iterator is valid only until the list changes, so it must not be kept across a handler or
  // an event.
  return std::ranges::find(m_Clients, address, &Client::Address);
}

bool ZarnUdpRakNetServerModule::RemoveClient(const SystemAddress& address) {
  // Removes all entries with this address and tells whether there was one.
  return std::erase_if(m_Clients, [&](const Client& client) { return client.Address == address; }) >
         0;
}

void ZarnUdpRakNetServerModule::HandOver(const SystemAddress& sender) {
  const auto client = FindClient(sender);
  // Without a client there is no budget to charge, so a message from an address that has already
  // been removed ends here.
  if (client == m_Clients.end()) return;
  const ZarnUdpRakNetId id = ReadHead();
  // Charged before the manager is looked up, so messages for unknown features use up the budget
  // too.
  switch (client->Budget.Spend(id, engine::Time::UnscaledNow())) {
    case RequestBudget::Verdict::Serve:
      break;
    case RequestBudget::Verdict::Drop:
      return;
    case RequestBudget::Verdict::Close:
      engine::LogWarning("The player at " + sender.ToString() +
                         " sends far too many requests and is disconnected");
      return CloseConnection(sender);
  }
  // The client iterator is not used from here on, because the handler may call Disconnect, which
  // empties the list.
  const auto manager = GetManager(id.SystemId);
  if (!manager) return;
  try {
    manager->OnReceive(id.MessageId.ToByte(), m_CachedInBitStream, sender);
  } catch (...) {
    // A message that cannot be read or handled is reported, and the player stays connected.
    ReportFailure(id, sender);
  }
}

}  // namespace net

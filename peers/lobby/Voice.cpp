/*
 * Hosts the voice relay and tells players its address and port. They are told when their party
 * grows, and when they join the lobby while they are already in a party. The relay is driven by
 * the lobby's updates.
 */
#include "../voice/VoiceRelay.h"
#include "Parties.h"
#include "Presence.h"
#include "engine/core/Time.h"
#include "net/protocol/social/VoiceRecords.h"

namespace peer {
namespace {

// Runs the voice relay inside the lobby, because it needs the parties, and sends its address to
// their members.
class Voice : public LobbyFeature {
 public:
  explicit Voice(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::VoiceChatSystem) {}

  void Start() override {
    m_Lobby.Get<Parties>().OnGrown.Add(this, &Voice::TellEndpoint);
    m_Lobby.Get<Presence>().OnJoin.Add(this, [this](Player& player, net::JoinLobbyResponse&) {
      if (m_Lobby.Get<Parties>().Find(player.UserId) != nullptr) TellEndpoint(player.UserId);
    });
  }

  void Update() override { m_Relay.Update(engine::Time::UnscaledNow()); }

 private:
  void TellEndpoint(int32_t userId) {
    net::SendVoiceBroadcast endpoint;
    endpoint.ExternalIP = VoiceRelay::Ip;
    endpoint.Port = m_Relay.Port();
    Tell(userId, net::VoiceChat::MessageId::SendVoiceBroadcast, endpoint);
  }

  // The relay asks for the members through this function, which looks up the party on each call
  // and so follows its changes. A player without a party gets an empty list.
  VoiceRelay m_Relay{[this](int32_t userId) {
    const Party* party = m_Lobby.Get<Parties>().Find(userId);
    return party != nullptr ? party->Members : std::vector<int32_t>();
  }};
};

LOBBY_FEATURE(Voice);

}  // namespace
}  // namespace peer

#include "LobbyFeature.h"
#include "Presence.h"

namespace peer {
namespace {

using Ids = net::Channel::MessageId;

constexpr int32_t ChannelCount = 6;
constexpr float Seats = 40;  // players per channel

// Parallel halls. All of them run on this server: a player who changes the channel is sent back to
// the same port and signs in to the new channel.
class Channels : public LobbyFeature {
 public:
  explicit Channels(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::ChannelSystem) {
    Serve(Ids::ChannelListRequest, &Channels::List);
    Serve(Ids::ChannelMoveRequest, &Channels::Move);
    lobby.OnArrive.Add(this, [this](int32_t userId) {
      const auto chosen = m_Chosen.find(userId);
      if (chosen != m_Chosen.end()) m_Lobby.Find(userId)->Channel = chosen->second;
    });
  }

  void Start() override {
    Presence& presence = m_Lobby.Get<Presence>();
    presence.OnJoin.Add(this, [this](Player& player, net::JoinLobbyResponse& join) {
      join.ChannelInfo = Describe(player.Channel);
    });
    presence.OnQuit.Add(this, [this](int32_t userId) { m_Chosen.erase(userId); });
  }

 private:
  net::ChannelListResponse List(Player&, const net::EmptyRequest&) {
    net::ChannelListResponse response;
    response.ChannelDataList = net::List<net::Shared<net::ChannelInfo>>::New();
    for (int32_t number = 1; number <= ChannelCount; ++number) {
      response.ChannelDataList.Add(Describe(number));
    }
    return response;
  }

  net::ChannelMoveResponse Move(Player& player, const net::ChannelMoveRequest& request) {
    if (request.LobbyNumber < 1 || request.LobbyNumber > ChannelCount) {
      throw Refusal{Refusal::NoSuchChannel};
    }
    if (Describe(request.LobbyNumber)->Percent >= 100) throw Refusal{Refusal::Full};
    m_Chosen[player.UserId] = request.LobbyNumber;
    net::ChannelMoveResponse response;
    response.Ip = "127.0.0.1";
    response.Port = m_Lobby.Port();
    return response;
  }

  net::Shared<net::ChannelInfo> Describe(int32_t number) const {
    const auto players = std::ranges::count_if(m_Lobby.Players(), [&](const auto& entry) {
      return entry.second.Channel == number && entry.second.IsInHall;
    });
    const auto channel = net::New<net::ChannelInfo>();
    channel->LobbyNumber = number;
    channel->Percent = std::min(100.0F, 100 * float(players) / Seats);
    return channel;
  }

  std::map<int32_t, int32_t> m_Chosen;  // by user id, until the player has left for good
};

LOBBY_FEATURE(Channels);

}  // namespace
}  // namespace peer

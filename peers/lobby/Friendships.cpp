/*
 * Keeps friendships and open requests in the profiles of the players and tells both sides about
 * changes. A request is stored only with the player who is asked, while a friendship is stored
 * with both. Ask leads to Befriend if the other side has already asked, and otherwise leaves a
 * request that Decide accepts or rejects. Every way into Befriend passes CheckRoom first, and
 * Describe builds the entries for lists, search results and messages alike.
 */
#include "LobbyFeature.h"
#include "Matches.h"
#include "Presence.h"
#include "engine/text/Strings.h"
#include "net/protocol/social/FriendRecords.h"
#include "net/protocol/user/UserRecords.h"

namespace peer {
namespace {

using Ids = net::FriendSystem::MessageId;
using Entries = net::List<net::Shared<net::UserFriend>>;

// Limits the friends of each player, while MaxFound limits the results of one search.
constexpr std::size_t MaxFriends = 50;
constexpr int MaxFound = 50;

bool Has(const std::vector<int32_t>& ids, int32_t id) {
  return std::ranges::count(ids, id) > 0;
}

// Manages the friend lists. A friendship needs the consent of both players, and either can end it.
class Friendships : public LobbyFeature {
 public:
  explicit Friendships(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::FriendSystem) {
    Serve(Ids::FriendSystemRequest, &Friendships::List);
    Serve(Ids::FriendSearchRequest, &Friendships::Search);
    Serve(Ids::SendFriendRequest, &Friendships::Ask);
    // Heard instead of served, because the type of the answer depends on the decision. Decide
    // sends it itself.
    Hear(Ids::AcceptFriendRequest, &Friendships::Decide);
    Serve(Ids::DeleteFriendRequest, &Friendships::Delete);
  }

  void Start() override {
    // Friends are already part of the data for joining the lobby. Open requests are not included
    // there and arrive with List.
    m_Lobby.Get<Presence>().OnJoin.Add(this, [this](Player& player, net::JoinLobbyResponse& join) {
      join.FullData->Data->UserFriendsList = FriendsOf(player.UserId);
    });
  }

 private:
  // The second list of the answer is for friends who are in a match.
  net::FriendListResponse List(Player& player, const net::FriendListRequest&) {
    net::FriendListResponse response;
    response.Friends = Entries::New();
    response.FriendsOnLine = Entries::New();
    for (const auto& entry : FriendsOf(player.UserId)) {
      // Friends who are offline or not in a match go to the first list. Both lists keep the order
      // of FriendsOf.
      const bool isPlaying = entry->IsOnline && m_Lobby.Get<Matches>().SecondsAway(entry->UserId);
      (isPlaying ? response.FriendsOnLine : response.Friends).Add(entry);
    }
    // Open requests follow the friends in the same list. Only IsFriend, which is false for them,
    // tells them apart.
    for (const int32_t userId : m_Lobby.Read(player.UserId).FriendRequests) {
      response.Friends.Add(Describe(userId, false));
    }
    return response;
  }

  // Searches for a part of the name, or for the complete player number.
  net::FriendSearchResponse Search(Player& player, const net::FriendSearchRequest& request) {
    const std::string wanted = engine::ToLower(engine::Trim(request.SearchName));
    const std::vector<int32_t>& friends = m_Lobby.Read(player.UserId).Friends;
    net::FriendSearchResponse response;
    response.SearchResultList = Entries::New();
    // An empty text is part of every name and would match all players.
    if (wanted.empty()) return response;
    for (const auto& [userId, profile] : m_Lobby.Profiles()) {
      // The search ignores upper and lower case in names. A number has to match completely, so a
      // part of it finds nobody.
      const bool fits = engine::ToLower(profile.Name).find(wanted) != std::string::npos ||
                        profile.Uid() == wanted;
      if (!fits || userId == player.UserId) continue;
      response.SearchResultList.Add(Describe(userId, Has(friends, userId)));
      if (response.SearchResultList.Count() == MaxFound) break;
    }
    return response;
  }

  // If two players ask each other, they become friends.
  net::SendFriendResponse Ask(Player& player, const net::SendFriendRequest& request) {
    // Has to come before ProfileOf, so that only existing players other than the sender are looked
    // up.
    if (request.UserId == player.UserId || !m_Lobby.Profiles().contains(request.UserId)) {
      throw Refusal{Refusal::NoSuchPlayer};
    }
    Profile& self = m_Lobby.ProfileOf(player.UserId);
    Profile& other = m_Lobby.ProfileOf(request.UserId);
    if (Has(self.Friends, other.UserId)) throw Refusal{Refusal::AlreadyFriends};
    // Checked before a request is stored too, so nobody can ask while either list is full.
    CheckRoom(self, other);
    if (Has(self.FriendRequests, other.UserId)) {
      // The sender takes the role of the accepter here, so Befriend tells the other player. The
      // delayed message below tells the sender.
      Befriend(self, other);
      // Sent a moment after the answer, so that this message replaces the answer's.
      m_Lobby.Later(
          0.1, [this, asker = self.UserId, asked = other.UserId] { TellAccepted(asker, asked); });
    } else if (!Has(other.FriendRequests, self.UserId)) {
      // A repeated request gets the same answer, but is neither stored nor announced again.
      other.FriendRequests.push_back(self.UserId);
      TellOfRequest(other.UserId);
    }
    return {};
  }

  void Decide(Player& player, const net::AcceptFriendRequest& request) {
    Profile& self = m_Lobby.ProfileOf(player.UserId);
    request.IsAccept
        ? Answer(player, Ids::AcceptFriendResponse, [&] { return Accept(self, request.UserId); })
        : Answer(player, Ids::DeleteFriendResponse, [&] { return Reject(self, request.UserId); });
  }

  net::AcceptFriendResponse Accept(Profile& self, int32_t askerId) {
    // Without an open request there is no consent of the other player, so an accept alone must not
    // create a friendship.
    if (!Has(self.FriendRequests, askerId)) throw Refusal{Refusal::FriendRequestIsGone};
    Profile& asker = m_Lobby.ProfileOf(askerId);
    // Either list may have filled up since the request was made.
    CheckRoom(self, asker);
    Befriend(self, asker);
    net::AcceptFriendResponse response;
    response.UserFriend = Describe(askerId, true);
    return response;
  }

  // Succeeds even if the request is gone. The asker is not told.
  net::DeleteFriendResponse Reject(Profile& self, int32_t askerId) {
    std::erase(self.FriendRequests, askerId);
    return Deleted(askerId);
  }

  // Also succeeds if the other player has ended the friendship first.
  net::DeleteFriendResponse Delete(Player& player, const net::DeleteFriendRequest& request) {
    // The other profile is touched only if there was a friendship, so an unknown id is never
    // looked up.
    if (std::erase(m_Lobby.ProfileOf(player.UserId).Friends, request.UserId) > 0) {
      std::erase(m_Lobby.ProfileOf(request.UserId).Friends, player.UserId);
    }
    return Deleted(request.UserId);
  }

  net::DeleteFriendResponse Deleted(int32_t userId) {
    net::DeleteFriendResponse response;
    response.DeleteID = userId;
    return response;
  }

  static void CheckRoom(const Profile& one, const Profile& other) {
    // The fuller list decides: 49 and 10 friends pass, 50 and 10 do not.
    if (std::max(one.Friends.size(), other.Friends.size()) >= MaxFriends) {
      throw Refusal{Refusal::TooManyFriends};
    }
  }

  // Adds the friendship to both profiles, and callers must have checked the room. Only the
  // accepter can have an open request to remove, because Ask turns a request in the opposite
  // direction into a friendship.
  void Befriend(Profile& accepter, Profile& asker) {
    std::erase(accepter.FriendRequests, asker.UserId);
    accepter.Friends.push_back(asker.UserId);
    asker.Friends.push_back(accepter.UserId);
    TellAccepted(asker.UserId, accepter.UserId);
  }

  // Sends the first player the entry of the second, so the order of the arguments matters.
  void TellAccepted(int32_t userId, int32_t newFriendId) {
    net::FriendAcceptBroadcast news;
    news.FriendData = Describe(newFriendId, true);
    Tell(userId, Ids::AcceptFriendBroadcast, news);
  }

  // Says only that there is news about friends, not who has asked. The asker is shown by List.
  void TellOfRequest(int32_t userId) {
    net::NotificationBroadcast news;
    news.NotificationList = {Systems::FriendSystem.ToByte()};
    m_Lobby.Tell(userId, {Systems::UserSystem, net::User::MessageId::NotificationBroadcast}, news);
  }

  // Friends who are online come first.
  Entries FriendsOf(int32_t userId) const {
    const auto entries = Entries::New();
    for (const int32_t id : m_Lobby.Read(userId).Friends) entries.Add(Describe(id, true));
    // The stable variant keeps the stored order among those online and among the others.
    std::ranges::stable_partition(entries, [](const auto& entry) { return entry->IsOnline; });
    return entries;
  }

  net::Shared<net::UserFriend> Describe(int32_t userId, bool isFriend) const {
    const Profile& profile = m_Lobby.Read(userId);
    const Player* player = m_Lobby.Find(userId);
    const auto entry = net::New<net::UserFriend>();
    entry->UserId = userId;
    entry->UserName = profile.Name;
    entry->Level = profile.Level;
    entry->Gender = uint8_t(profile.Gender);
    entry->IsFriend = isFriend;
    // A player who is connected but not in the hall counts as offline. The next line depends on
    // this check, because player may be null otherwise.
    entry->IsOnline = player != nullptr && player->IsInHall;
    entry->LobbyNumber = entry->IsOnline ? player->Channel : 0;
    return entry;
  }
};

LOBBY_FEATURE(Friendships);

}  // namespace
}  // namespace peer

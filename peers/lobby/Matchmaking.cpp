/*
 * Keeps a queue of searching parties and turns it into matches. A request goes from Find to
 * Enqueue, which checks the whole party and stores one Search for it. Update then asks IsReady
 * about the searches from the front of the queue, and OpenMatchFor takes the first ready one out,
 * together with those it can meet, and hands them to Matches as a plan. Cancelling, leaving the
 * lobby and changes in a party all end in CallOff, which removes the search of the whole party.
 */
#include "Matchmaking.h"

#include "Conduct.h"
#include "Matches.h"
#include "Parties.h"
#include "Tables.h"
#include "engine/core/Time.h"
#include "social/party/TeamSize.h"

namespace peer {
namespace {

using Ids = net::Room::MessageId;

constexpr std::size_t MaxPlayers = 24;
// Points for each second that the later of two parties has waited. Averages of 1500 and 1900 can
// meet after 4 seconds.
constexpr double RatingPerSecond = 100;  // by how much two ratings may differ

}  // namespace

LOBBY_FEATURE(Matchmaking);

Matchmaking::Matchmaking(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::RoomSystem) {
  Hear(Ids::FindMatchRequest, &Matchmaking::Find);
  Serve(Ids::CancelRequest, Ids::CancelFindMatchResponse, &Matchmaking::Cancel);
  lobby.OnGone.Add(this, [this](Player& player) { CallOff(player.UserId); });
}

net::ZarnMatchType Matchmaking::TypeOf(const net::GameMode& mode) {
  // A mode without a row, or with a name that is no match type, counts as Casual. It then skips
  // the conduct check and the comparison of ratings.
  const auto row = FindRow<data::Mode>(mode.ModeId);
  return engine::ParseEnumOr(row ? row->Name : "", net::ZarnMatchType::Casual);
}

void Matchmaking::Start() {
  m_Lobby.Get<Parties>().OnChange.Add(this, &Matchmaking::CallOff);
}

void Matchmaking::Update() {
  // Opens at most one match in each call. The search is copied because OpenMatchFor empties
  // m_Searches while it still compares the others with this party.
  const auto ready = std::ranges::find_if(m_Searches, std::bind_front(&Matchmaking::IsReady, this));
  if (ready != m_Searches.end()) OpenMatchFor(Search(*ready));
}

int Matchmaking::SendAllTo(uint16_t port) {
  int count = 0;
  for (const auto& [userId, player] : m_Lobby.Players()) {
    if (!player.IsInHall || m_Lobby.Get<Matches>().IsPlaying(userId)) continue;
    // Ends the search first, or a later Update could put the player into a second match. This also
    // ends it for the rest of the party.
    CallOff(userId);
    Tell(userId, Ids::StartGameBroadcast, net::StartGameBroadcast("127.0.0.1", port, 0));
    m_Lobby.Get<Matches>().SendOut(userId);
    ++count;
  }
  return count;
}

void Matchmaking::Find(Player& player, const net::FindMatchRequest& request) {
  const Matches& matches = m_Lobby.Get<Matches>();
  matches.IsPlaying(player.UserId)
      ? matches.Announce(player.UserId)
      : Answer(player, Ids::FindMatchConfirmResponse, [&] { return Enqueue(player, request); });
}

net::EmptyResponse Matchmaking::Enqueue(const Player& player,
                                        const net::FindMatchRequest& request) {
  const Matches& matches = m_Lobby.Get<Matches>();
  const std::vector<int32_t> members = m_Lobby.Get<Parties>().MembersWith(player.UserId);
  const net::GameMode mode = request.GameMode ? *request.GameMode : net::GameMode();
  // Only the leader can search for a party. A player without one passes, because MembersWith then
  // returns a list of just that player.
  if (members.front() != player.UserId) throw Refusal{Refusal::PartyIsNotReady};
  if (std::ssize(members) > social::SeatsOf(mode.TeamSize)) throw Refusal{Refusal::PartyIsFull};
  if (TypeOf(mode) == net::ZarnMatchType::Ranked) m_Lobby.Get<Conduct>().CheckForRanked(members);
  for (const int32_t member : members) {
    const bool isThere = m_Lobby.Find(member) != nullptr && !matches.IsPlaying(member);
    if (!isThere) throw Refusal{Refusal::PartyIsNotReady};
  }
  // Asking again keeps the place in the queue.
  auto search = std::ranges::find(m_Searches, members, &Search::Members);
  // The lists must match exactly, including their order. A new search goes to the end, which keeps
  // the oldest first.
  if (search == m_Searches.end()) {
    search = m_Searches.insert(search, {.Members = members, .Since = engine::Time::Now()});
  }
  // A repeated request may choose another mode. Since stays as it was, so the time already waited
  // counts for the new mode too.
  search->Mode = mode;
  for (const int32_t member : members) {
    // The leader gets the same message as the answer to the request, through Find.
    if (member == player.UserId) continue;
    Tell(member, Ids::FindMatchConfirmResponse, net::EmptyResponse(true, nullptr));
  }
  return {};
}

net::CancelFindMatchResponse Matchmaking::Cancel(Player& player,
                                                 const net::CancelFindMatchRequest&) {
  if (m_Lobby.Get<Matches>().IsPlaying(player.UserId)) throw Refusal{Refusal::MatchIsFound};
  CallOff(player.UserId);
  return {};
}

void Matchmaking::CallOff(int32_t userId) {
  const auto search = std::ranges::find_if(
      m_Searches, [&](const Search& each) { return std::ranges::count(each.Members, userId) > 0; });
  if (search == m_Searches.end()) return;
  net::CancelFindMatchBroadcast end;
  end.Success = true;
  for (const int32_t member : search->Members) Tell(member, Ids::CancelFindMatchBroadcast, end);
  m_Searches.erase(search);
}

bool Matchmaking::IsAnybodyIdle() const {
  auto idle = std::ranges::count_if(m_Lobby.Players(), [this](const auto& player) {
    return player.second.IsInHall && !m_Lobby.Get<Matches>().IsPlaying(player.first);
  });
  // Searching players are in the count above as well, so they are subtracted. With five free
  // players in the hall and searching parties of two and three, nobody is idle and the short wait
  // applies.
  for (const Search& search : m_Searches) idle -= std::ssize(search.Members);
  return idle > 0;
}

bool Matchmaking::IsReady(const Search& search) const {
  const double waited = engine::Time::Now() - search.Since;
  if (waited < (IsAnybodyIdle() ? SecondsToGather : SecondsAlone)) return false;
  bool isAlone = true;
  for (const Search& other : m_Searches) {
    if (&other == &search || other.Mode.ModeId != search.Mode.ModeId) continue;
    if (CanMeet(search, other)) return true;
    isAlone = false;
  }
  // A party with no rival in its mode starts without others. If there are some but their ratings
  // differ too much, it goes on waiting until SecondsForRating have passed.
  return isAlone || waited >= SecondsForRating;
}

bool Matchmaking::CanMeet(const Search& one, const Search& other) const {
  if (one.Mode.ModeId != other.Mode.ModeId) return false;
  if (TypeOf(one.Mode) != net::ZarnMatchType::Ranked) return true;
  // The party that came later decides. If one has waited 10 seconds and the other 2, their ratings
  // may differ by 200, not by 1000.
  const double waited = engine::Time::Now() - std::max(one.Since, other.Since);
  return std::abs(RatingOf(one) - RatingOf(other)) <= RatingPerSecond * waited;
}

float Matchmaking::RatingOf(const Search& search) const {
  float sum = 0;
  for (const int32_t member : search.Members) sum += float(m_Lobby.Read(member).Mmr);
  return sum / float(search.Members.size());
}

void Matchmaking::OpenMatchFor(const Search& party) {
  Matches& matches = m_Lobby.Get<Matches>();
  Matches::Plan plan{.Mode = party.Mode};
  std::size_t players = 0;
  // Takes the whole queue and puts back, in the same order, what does not fit. With 22 players
  // chosen, a party of three stays behind, but a later party of two still gets in. Each search is
  // compared with the given party only, so two others may differ from each other by more than they
  // could accept.
  for (Search& search : std::exchange(m_Searches, {})) {
    if (!CanMeet(party, search) || players + search.Members.size() > MaxPlayers) {
      m_Searches.push_back(std::move(search));
      continue;
    }
    players += search.Members.size();
    plan.Parties.push_back(matches.DescribeParty(int32_t(plan.Parties.size()) + 1, search.Members));
  }
  // These callbacks run after this method has returned. They may keep matches by reference,
  // because it refers to the feature itself and not to a local object.
  plan.OnFound = [this, &matches](int32_t userId) {
    net::MatchFoundBroadcast found;
    found.success = true;
    found.ReadyTime = int32_t(matches.SecondsToGetReady);
    Tell(userId, Ids::FindMatchBroadcast, found);
  };
  plan.OnStart = [this](int32_t userId, const std::string& address, uint16_t port) {
    Tell(userId, Ids::StartGameBroadcast, net::StartGameBroadcast(address, port, 0));
  };
  plan.OnFailed = [this](int32_t userId) {
    net::MatchFoundResponse failure;
    failure.ErrorData = net::New<net::Error>();
    failure.ErrorData->Status = Refusal::MatchFailed;
    Tell(userId, Ids::FindMatchResponse, failure);
  };
  matches.Open(std::move(plan));
}

}  // namespace peer

/*
 * Lets players in the hall see whom they can invite, sends the invitations and turns an accepted
 * one into a party membership. Invite records the offer in m_Open under the pair of inviter and
 * guest, with its end time and game mode, and tells the guest. Accept looks for the same pair,
 * removes it and hands the mode to Parties. SecondsLeft is the shared test of whether an offer
 * still stands: the list, a repeated invitation and the acceptance depend on it.
 */
#include "CustomRooms.h"
#include "LobbyFeature.h"
#include "Matches.h"
#include "Onboarding.h"
#include "Parties.h"
#include "Progress.h"
#include "data/config/GameConfigModel.h"
#include "engine/core/Time.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace peer {
namespace {

using Ids = net::Room::MessageId;
using Status = net::InviteBoardPlayerType;

constexpr float SecondsOfDelay = 1;

// Lists the players who can be invited, forwards invitations, and lets the guests join.
class Invitations : public LobbyFeature {
 public:
  explicit Invitations(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::RoomSystem) {
    Serve(Ids::UserListRequest, &Invitations::List);
    Serve(Ids::UserInviteRequest, &Invitations::Invite);
    Serve(Ids::JoinRoomRequest, &Invitations::Accept);
  }

 private:
  struct Invitation {
    double ValidUntil = 0;
    net::GameMode Mode;
  };

  net::InviteBoardResponse List(Player& player, const net::EmptyRequest&) {
    net::InviteBoardResponse response;
    response.All = net::List<net::Shared<net::InviteBoardPlayer>>::New();
    response.Friends = response.All.Clone();
    for (const auto& [userId, other] : m_Lobby.Players()) {
      // A player with a value here is listed even if CanAnswer says no, and this time becomes the
      // cooldown instead of the rest of an invitation.
      const auto away = m_Lobby.Get<Matches>().SecondsAway(userId);
      if (userId == player.UserId || !other.IsInHall || !(away || CanAnswer(other))) continue;
      const auto entry = net::New<net::InviteBoardPlayer>();
      entry->UserData = m_Lobby.Introduce(userId);
      entry->InviteBoardPlayerType = StatusOf(other);
      entry->CooldownInviteLeft = away ? float(*away) : SecondsLeft(player.UserId, userId);
      (AreFriends(player.UserId, userId) ? response.Friends : response.All).Add(entry);
    }
    return response;
  }

  net::UserInviteResponse Invite(Player& player, const net::UserInviteRequest& request) {
    const Player* guest = m_Lobby.Find(request.UserId);
    // Comparing addresses is enough to rule out inviting oneself, because Find and PlayerAt both
    // return the entry in the lobby's map of players. The list also shows players in a party or a
    // match, but only those with the status None can be invited.
    const bool isFree = guest != nullptr && guest != &player && CanAnswer(*guest) &&
                        StatusOf(*guest) == Status::UserInviteData_None;
    if (!isFree) throw Refusal{Refusal::PlayerIsBusy};
    const std::size_t members = m_Lobby.Get<Parties>().MembersWith(player.UserId).size();
    if (members >= Party::MaxMembers) throw Refusal{Refusal::PartyIsFull};
    m_Lobby.Get<CustomRooms>().CheckInvitation(player.UserId, guest->UserId);
    // The game waits until the last invitation is over. On the way, the times can shift a little.
    if (SecondsLeft(player.UserId, guest->UserId) > SecondsOfDelay) return {};

    net::UserInviteBroadcast invitation;
    invitation.Data = DescribeInviter(player.UserId, guest->UserId);
    invitation.Mode = request.Mode ? request.Mode : net::New<net::GameMode>();
    invitation.NumberPartyMember = uint8_t(members);
    const int32_t secondsValid = data::GameConfigModel::I().PartyInviteTime;
    // Replaces an older offer for the same pair. An offer in the opposite direction has its own
    // key and stays.
    m_Open[{player.UserId, guest->UserId}] = {engine::Time::Now() + secondsValid, *invitation.Mode};
    Tell(guest->UserId, Ids::UserInviteBroadcast, invitation);
    return {};
  }

  net::JoinRoomResponse Accept(Player& player, const net::JoinRoomRequest& request) {
    const Player* inviter = m_Lobby.Find(request.InviterId);
    // SecondsLeft is 0 both for an offer that has run out and for one that was never made, so a
    // guest cannot join uninvited.
    if (SecondsLeft(request.InviterId, player.UserId) <= 0 || inviter == nullptr ||
        m_Lobby.Get<Matches>().IsPlaying(request.InviterId)) {
      throw Refusal{Refusal::InvitationIsOver};
    }
    if (m_Lobby.Get<Matches>().IsPlaying(player.UserId)) throw Refusal{Refusal::MatchIsFound};
    m_Lobby.Get<CustomRooms>().CheckInvitation(request.InviterId, player.UserId);
    // The entry must exist here, since SecondsLeft was above 0. It is taken out only after the
    // checks, so a refusal up to this point leaves the offer open, while a successful answer uses
    // it up.
    const auto invitation = m_Open.extract({request.InviterId, player.UserId});
    return m_Lobby.Get<Parties>().Join(player.UserId, request.InviterId, invitation.mapped().Mode);
  }

  // Only in the hall, and not while the game is being introduced.
  bool CanAnswer(const Player& player) const {
    return player.IsListening && !m_Lobby.Get<Onboarding>().IsTeaching(player.UserId);
  }

  Status StatusOf(const Player& player) const {
    // Being away in a match is checked first, so it hides that the player is also in a party.
    if (m_Lobby.Get<Matches>().SecondsAway(player.UserId)) return Status::UserInviteData_Battle;
    const bool isInParty = m_Lobby.Get<Parties>().Find(player.UserId) != nullptr;
    return isInParty ? Status::UserInviteData_Party : Status::UserInviteData_None;
  }

  float SecondsLeft(int32_t inviterId, int32_t guestId) const {
    const auto found = m_Open.find({inviterId, guestId});
    if (found == m_Open.end()) return 0;
    // An offer valid until 100 gives 2.5 at 97.5, and 0 rather than -3 at 103.
    return float(std::max(0.0, found->second.ValidUntil - engine::Time::Now()));
  }

  bool AreFriends(int32_t userId, int32_t otherId) const {
    // Looks only into the list of the first account, so the order of the arguments matters.
    return std::ranges::count(m_Lobby.Read(userId).Friends, otherId) > 0;
  }

  net::Shared<net::UserLiteData> DescribeInviter(int32_t userId, int32_t guestId) const {
    const auto user = m_Lobby.Describe(userId);
    const auto inviter = net::New<net::UserLiteData>();
    inviter->UserId = userId;
    inviter->UserName = user->UserName;
    inviter->Gender = user->Gender;
    inviter->Level = user->Level;
    inviter->RankId = Progress::ShownTierOf(m_Lobby.Read(userId));
    inviter->MMR = user->UserScore->MMR;
    inviter->IsFriend = AreFriends(userId, guestId);
    return inviter;
  }

  // Offers that run out stay here until the same pair replaces them. An entry alone therefore
  // proves nothing; ask SecondsLeft.
  std::map<std::pair<int32_t, int32_t>, Invitation> m_Open;  // by inviter and guest
};

LOBBY_FEATURE(Invitations);

}  // namespace
}  // namespace peer

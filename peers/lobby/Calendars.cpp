#include "LobbyFeature.h"
#include "net/protocol/user/UserRecords.h"

namespace peer {
namespace {

// Answers the question of a new day. This lobby keeps no login calendars, so the list is empty.
class Calendars : public LobbyFeature {
 public:
  explicit Calendars(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
    Serve(net::User::MessageId::UserGetDailyLoginRequest, &Calendars::List);
  }

 private:
  net::UserGetDailyLoginResponse List(Player&, const net::EmptyRequest&) { return {}; }
};

LOBBY_FEATURE(Calendars);

}  // namespace
}  // namespace peer

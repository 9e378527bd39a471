/*
 * Admits players to the lobby and finds out which account a message comes from. LetIn exchanges a
 * login token for a player record, after removing whoever used the connection or the account
 * before. Later requests go through PlayerAt, which maps the address to the account by m_UserIds,
 * or by the LastAddress kept in the profile if the connection is new to this lobby. The profiles
 * live in the books and outlast the players, who exist only from Admit to Forget. Features join in
 * through the events raised on the way.
 */
#include "LobbyPeer.h"

#include "Describe.h"
#include "LobbyFeature.h"
#include "Tables.h"
#include "data/config/GameConfigModel.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace peer {
namespace {

// The time a game has to close its connection after it was told to, before the lobby does it.
constexpr double SecondsToLeave = 5;

// The tables with which the lobby has run last.
struct LastTables {
  static constexpr const char* KeptAs = "LastTables";

  std::string Version;
  FIELDS(Version)
};

// Whatever a game shows, from a price to what a quest asks for, comes from the tables that it has
// loaded before the login. If there are others now, it has to log in again. It then loads them.
void SendBackWhoHasOldTables(Books& books) {
  const std::string& version = engine::Local<TableFiles>().Version;
  // Stores the new version and compares the old one in a single step, so the addresses are cleared
  // once for each change of the tables. Without a LastAddress, PlayerAt refuses a returning game
  // until it logs in.
  if (std::exchange(books.Edit<LastTables>().Version, version) == version) return;
  for (const auto& [userId, profile] : books.All<Profile>()) {
    books.Edit<Profile>(userId).LastAddress.clear();
  }
}

// The lobby uses the same settings as the game, with the same defaults.
void ReadSettings() {
  for (const auto& row : RowsOf<data::GameConfig>()) {
    data::GameConfigModel::I().Apply(row->ConfigKey, row->ConfigValue);
  }
}

}  // namespace

REGISTER_RECORD(LastTables);

LobbyPeer::LobbyPeer(Accounts& accounts, Books& books, uint16_t port)
    : GameServer(port, &books), m_Accounts(accounts), m_Books(books) {
  Serve({Systems::AuthenticationSystem, net::Authentication::MessageId::LoginTokenRequest},
        &LobbyPeer::LetIn);
  ReadSettings();
  for (const auto& [userId, profile] : Profiles()) Complete(ProfileOf(userId));
  SendBackWhoHasOldTables(books);
  // The makers are sorted by class name, so a constructor can reach only features with earlier
  // names. Start runs in a second loop, when all of them can be found.
  for (const auto& [name, make] : LobbyFeature::Makers()) m_Features.push_back(make(*this));
  for (const auto& feature : m_Features) feature->Start();
}

// Defined here because the header only declares LobbyFeature, and deleting the features needs the
// complete class.
LobbyPeer::~LobbyPeer() = default;

Profile& LobbyPeer::ProfileOf(int32_t userId) const {
  // Has to be asked before Edit, after which a new account could not be told from a known one.
  const bool isNew = !Profiles().contains(userId);
  Profile& profile = m_Books.Edit<Profile>(userId);
  if (isNew) profile = NewProfile(userId);
  return profile;
}

const Profile& LobbyPeer::Read(int32_t userId) const {
  const auto found = Profiles().find(userId);
  // An unknown account gets its profile here, so even reading can create one.
  return found != Profiles().end() ? found->second : ProfileOf(userId);
}

const std::map<int32_t, Profile>& LobbyPeer::Profiles() const {
  return m_Books.All<Profile>();
}

net::Shared<net::UserData> LobbyPeer::Describe(int32_t userId) const {
  const auto user = DescribeProfile(Read(userId));
  // Handlers must not describe the same account again, or the calls would never end.
  OnDescribe(*user);
  return user;
}

net::Shared<net::UserData> LobbyPeer::Introduce(int32_t userId) const {
  const auto account = Describe(userId);
  const auto user = net::New<net::UserData>();
  // The fields are picked one by one. Whatever is added to the full description stays hidden from
  // other players until it is copied here too.
  user->UserId = userId;
  user->UserName = account->UserName;
  user->AvatarUrl = account->AvatarUrl;
  user->Gender = account->Gender;
  user->Level = account->Level;
  user->UserState = account->UserState;
  user->IsVip = account->IsVip;
  user->Appearance = account->Appearance;
  // Nobody else needs the looks of the other classes, and a hall can be full.
  std::erase_if(user->Appearance->UserLoadouts.Items(), [&](const auto& look) {
    return look->ClassId != user->Appearance->LoadoutClassId;
  });
  user->UserScore = account->UserScore;
  return user;
}

Player* LobbyPeer::Find(int32_t userId) {
  const auto found = m_Players.find(userId);
  return found == m_Players.end() ? nullptr : &found->second;
}

Player& LobbyPeer::Admit(int32_t userId, const Address& address) {
  if (address) m_UserIds[address] = userId;
  // Replaces an existing record, so its other fields return to their defaults. The event comes
  // afterwards, when handlers can already find the player.
  Player& player = m_Players[userId] = {.UserId = userId, .Address = address};
  OnArrive(userId);
  return player;
}

void LobbyPeer::Tell(int32_t userId, MessageId id, const net::ZarnIUdpRakNetMessage& record) {
  const Player* player = Find(userId);
  if (player != nullptr && player->Address) Send(id, player->Address, record);
}

void LobbyPeer::Update() {
  GameServer::Update();
  for (const auto& feature : m_Features) Do([&] { feature->Update(); });
}

net::LoginTokenResponse LobbyPeer::LetIn(const net::LoginTokenRequest& request,
                                         const Address& address) {
  const int32_t userId = m_Accounts.FindToken(request.AccessToken);
  // A connection may sign in again, for example to change the channel. Its old player has to go
  // before SendAway runs; otherwise the game that is just signing in would be told to disconnect.
  OnLeft(address);
  SendAway(userId);
  // An address may belong to one profile only, or PlayerAt could readmit the wrong account.
  for (const auto& [id, profile] : Profiles()) {
    if (profile.LastAddress == address.ToString()) ProfileOf(id).LastAddress.clear();
  }
  ProfileOf(userId).LastAddress = address.ToString();

  Player& player = Admit(userId, address);
  net::LoginTokenResponse response;
  response.Data = Describe(userId);
  OnSignIn(player, response);
  return response;
}

Player& LobbyPeer::PlayerAt(const Address& address) {
  if (const auto known = m_UserIds.find(address); known != m_UserIds.end()) {
    // For a connection that was sent away the id is 0, which no player may have. It is refused
    // here and does not reach the search by LastAddress, which could let it in again.
    if (Player* player = Find(known->second)) return *player;
    throw Refusal{Refusal::NotSignedIn};
  }
  const std::string text = address.ToString();
  for (const auto& [userId, profile] : Profiles()) {
    if (profile.LastAddress != text) continue;
    return Admit(userId, address);
  }
  throw Refusal{Refusal::NotSignedIn};
}

void LobbyPeer::SendAway(int32_t userId) {
  const Player* player = Find(userId);
  if (player == nullptr) return;
  // Copied because Forget deletes the player. The order to disconnect must also go out before
  // that, as Tell needs the record.
  const Address address = player->Address;
  net::DisconnectRequest order;
  order.DisconnectMessage = "SIGNED_IN_ELSEWHERE";
  Tell(userId, {Systems::LobbySystem, net::Lobby::MessageId::DisconnectRequest}, order);
  Forget(userId);
  m_UserIds[address] = 0;
  // Normally, the game closes the connection itself before this.
  Later(SecondsToLeave, [this, address] {
    // If the connection has ended, its entry is gone, and if it has signed in again, the entry
    // holds an account. Only an unchanged 0 leads to closing.
    const auto found = m_UserIds.find(address);
    if (found != m_UserIds.end() && found->second == 0) CloseConnection(address);
  });
}

void LobbyPeer::Forget(int32_t userId) {
  if (Player* player = Find(userId)) OnGone(*player);
  m_Players.erase(userId);
}

void LobbyPeer::OnLeft(const Address& address) {
  // LastAddress stays in the profile, which lets PlayerAt readmit the game if it returns from the
  // same address. For a connection already sent away, the id is 0 and Forget finds nobody.
  if (const auto known = m_UserIds.extract(address)) Forget(known.mapped());
}

}  // namespace peer

/*
 * Leads four kinds of login request through one path that ends with a token and the port of the
 * lobby. Offer wraps a request as a Guest, whose SignIn is only called when the player's turn
 * comes. Enter lets the guest in at once or appends it to the queue, which Update moves up second
 * by second. The length of the queue is set from outside through Trouble.
 */
#include "LoginPeer.h"

#include <algorithm>

#include "../Clock.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/VornUdpRakNetSystemId.h"
#include "net/protocol/authentication/AuthenticationRecords.h"

namespace peer {
namespace {

using Ids = net::Authentication::MessageId;
constexpr auto System = net::VornUdpRakNetSystemId::AuthenticationSystem;
constexpr int SecondsForEach = 1;

}  // namespace

LoginPeer::LoginPeer(Accounts& accounts, Books& books, uint16_t lobbyPort, uint16_t port)
    : GameServer(port, &books), m_Accounts(accounts), m_LobbyPort(lobbyPort) {
  Offer<net::LoginRequest>(Ids::GuestLoginRequest, [this](const auto& request) {
    return m_Accounts.SignInDevice(request.DeviceId);
  });
  Offer<net::PasswordLoginRequest>(Ids::LoginRequest, [this](const auto& request) {
    return m_Accounts.SignInPassword(request.Id, request.Password);
  });
  Offer<net::FacebookLoginRequest>(Ids::FacebookLoginRequest, [this](const auto& request) {
    return m_Accounts.SignInSocial(Accounts::Facebook, request.Token);
  });
  Offer<net::GoogleLoginRequest>(Ids::GoogleLoginRequest, [this](const auto& request) {
    return m_Accounts.SignInSocial(Accounts::Google, request.Token);
  });
}

template <class Request>
void LoginPeer::Offer(net::ZarnUdpRakNetMessageId id,
                      std::function<int32_t(const Request&)> signIn) {
  Hear<Request>({System, id}, [=, this](const Request& request, const Address& player) {
    // The inner call holds copies of the request and of signIn, because it may run long after this
    // message has been handled.
    Enter({player, id.ToInt(), [=] { return signIn(request); }});
  });
}

void LoginPeer::Enter(Guest guest) {
  OnLeft(guest.Player);  // a new request replaces the first one
  // Even when no queue is wanted any more, newcomers line up while others still wait, so that they
  // do not overtake them.
  if (Trouble().Queue == 0 && m_Queue.empty()) return LetIn(guest);
  // The first guest starts the clock. With an old time, Update would make up for all the seconds
  // since then at once.
  if (m_Queue.empty()) m_MovesUpAt = engine::Time::UnscaledNow() + SecondsForEach;
  // Places rise from front to back. With a Queue of 5, the first guest gets 5 and the next 6; if a
  // lone guest has moved up to 2, the next one gets 5 again.
  guest.Place = std::max(Trouble().Queue, m_Queue.empty() ? 0 : m_Queue.back().Place + 1);
  TellPlace(guest);
  m_Queue.push_back(std::move(guest));
}

void LoginPeer::LetIn(const Guest& guest) {
  Answer({System, guest.Request + 1}, guest.Player, [&] {
    net::LoginResponse response;
    // The real token is created even if a wrong one is sent, so the account's earlier token ends
    // in both cases.
    const std::string token = m_Accounts.NewToken(guest.SignIn());
    response.Token = Trouble().HandsOutWrongTokens ? "wrong" : token;
    response.Ip = "127.0.0.1";
    response.Port = m_LobbyPort;
    response.Timestamp = int32_t(Clock::Now());
    return response;
  });
}

void LoginPeer::Update() {
  GameServer::Update();
  // Adding to the planned time keeps the pace after a long frame: if a move was due at 10 and it
  // is 12.5, the queue moves three times and the next move is due at 13.
  while (!m_Queue.empty() && m_MovesUpAt <= engine::Time::UnscaledNow()) {
    m_MovesUpAt += SecondsForEach;
    MoveUp();
  }
}

void LoginPeer::MoveUp() {
  // Once the trouble is over, everybody gets place 0 and the loop below empties the queue in one
  // go.
  const bool isOver = Trouble().Queue == 0;
  for (Guest& guest : m_Queue) guest.Place = isOver ? 0 : guest.Place - 1;
  while (!m_Queue.empty() && m_Queue.front().Place <= 0) {
    LetIn(m_Queue.front());
    m_Queue.erase(m_Queue.begin());
  }
  for (const Guest& guest : m_Queue) TellPlace(guest);
}

void LoginPeer::TellPlace(const Guest& guest) {
  net::QueueingResponse place;
  place.QueuePosition = guest.Place;
  place.EstimateTime = guest.Place * SecondsForEach;
  Send({System, guest.Request + 2}, guest.Player, place);
}

void LoginPeer::OnLeft(const Address& player) {
  std::erase_if(m_Queue, [&](const Guest& guest) { return guest.Player == player; });
}

}  // namespace peer

/*
 * Runs a client application beside a server match within one test. The constructor takes the
 * player's scripted client off the network, connects the arena in its place and adds a matching
 * character; from then on each step of the match also steps the arena through OnStep. Code reaches
 * the client's systems through Enter or Do, because lookups such as GetSystem depend on the
 * current application. The match must outlive the phone.
 */
#pragma once

#include "../Arena.h"
#include "../Match.h"
#include "battle/client/RemoteCommands.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/world/movement/NavigationSystem.h"
#include "net/protocol/Managers.h"
#include "net/transport/Channels.h"

namespace battle {

// The client's copy of a running match, without a controller and screens. It takes over one of the
// players and advances together with the match. Outside Enter, the server is the current
// application.
class Phone {
 public:
  Phone(StagedMatch& match, int32_t userId, ArenaOptions options = {})
      : m_Match(match),
        m_Server(engine::Application::Current()),
        m_Arena(WithClientServices(options)) {
    // The scripted client has to leave first, as the phone joins with the same address and
    // registers the same user id.
    match.Client(userId).Disconnect();
    match.Network.Join(match.Client(userId).Ip);
    data::UserCache()->IsLoggedIn = true;
    PlayerCommands::Current() = &m_Commands;
    client::VornSpawnManager::I();
    framework::ZarnFramework::GetSystem<net::ZarnNetworkSystem>()
        ->Redirect<net::ZarnUdpRakNetClientModule>(
            net::BattleChannel, "127.0.0.1", match.Port, 20, 500,
            [userId] {
              net::RegisterRequest request;
              request.UserId = userId;
              net::ManagerOf<net::Gameplay::Manager>()->SendData(
                  net::Gameplay::MessageId::RegisterRequest, request, net::BattleChannel);
            },
            nullptr);

    // The setup above works on the phone's application. From here the server is current again.
    m_BackToServer.emplace(m_Server);
    VornActorCharacter& original = match.Actor(userId);
    {
      const auto scope = Enter();
      m_Own = &m_Arena.AddCharacter(userId, original.PartyId(), original.Position(),
                                    original.UserDetail->WeaponId);
      m_Own->IsLanded = true;
      m_Arena.Map().ChangeTarget(m_Own);
    }
    // OnFrame runs before the arena's step, so a test can still influence that step.
    match.OnStep = [this](double seconds) {
      const auto scope = Enter();
      if (OnFrame) OnFrame();
      m_Arena.Step(seconds);
    };
    // OnStep must be set by now, or the arena would stand still during these two seconds for
    // connecting and registering.
    match.Run(2);
    m_Own->Static().MovementSpeed = original.Static().MovementSpeed;
  }
  // OnStep captures this, so it must not stay behind in the match.
  ~Phone() { m_Match.OnStep = nullptr; }

  engine::Application::Scope Enter() { return m_Arena.Enter(); }
  VornActorCharacter& Own() { return *m_Own; }
  const std::vector<std::string>& Problems() const { return m_Arena.Problems; }

  // Calls the function on the phone and returns its result.
  template <class Function>
  decltype(auto) Do(Function function) {
    const auto scope = Enter();
    return function();
  }

  std::function<void()> OnFrame;  // runs on the phone

 private:
  static ArenaOptions WithClientServices(ArenaOptions options) {
    options.Plays = Role::Client;
    options.MoreServices = {"Zarn.Vorn.Map.ShownActors", "Zarn.Vorn.Navigation.MoveReplay",
                            "Zarn.Vorn.Combat.CombatReplay"};
    return options;
  }

  StagedMatch& m_Match;
  engine::Application& m_Server;
  Arena m_Arena;
  client::RemoteCommands m_Commands;
  CharacterRef m_Own;
  // Declared last and therefore destroyed first, while the arena still exists.
  std::optional<engine::Application::Scope> m_BackToServer;
};

// Gives the system of the current application, so call it within Do to steer the phone's player.
inline NavigationSystem& Steering() {
  return *framework::ZarnFramework::GetSystem<NavigationSystem>();
}

}  // namespace battle

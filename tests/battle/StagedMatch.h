#pragma once

#include <functional>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "../../peers/supervisor/SupervisorPeer.h"
#include "../../peers/web/WebPeer.h"
#include "ScriptedClient.h"
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/server/ServerMatch.h"
#include "battle/server/VornControllerBattleGround.h"
#include "data/config/GameConfigModel.h"
#include "data/masterdata/Rows.h"
#include "data/tables/MapTables.h"
#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/math/Random.h"

namespace battle {

inline constexpr int32_t Ann = 1, Bob = 2, Cho = 3, Dan = 4, Eve = 5;

struct MatchOptions {
  std::vector<std::vector<int32_t>> Parties;  // user ids; room ids count from 1
  std::vector<int32_t> Observers;
  net::ZarnMatchType MatchType = net::ZarnMatchType::Casual;
  int32_t Bots = 0;
  int32_t MapId = 1;
  // If false, the map is an empty floor of 100 by 100 metres, without loot, monsters and safe zone.
  bool IsOnSchoolGrounds = false;
  int32_t Seed = 1;
  // If false, everybody stands on the map as soon as the match starts.
  bool HasFall = false;
  // If true, each user gets a scripted client that registers and reports that it is ready.
  bool Joins = true;
  // Whether the lobby hands out keys to the places.
  bool HasPlaceKeys = false;
  // Changes the server's settings or tables before the match begins.
  std::function<void(data::GameConfigModel&)> Configure;
  std::vector<std::string> Arguments;  // added to the server's command line
  net::MemoryNetwork::Conditions Weather;
};

// The real battle server with its supervisor, its web service and scripted players. They share an
// in-memory network and a simulated clock. The countdown and the parachute take one second each,
// and players know every skill. The server is the current application, so a test can read and
// change its state. Tests use Match, which also checks the log. Benchmarks and fuzzers use this
// class.
class StagedMatch {
 public:
  static constexpr double Frame = 0.02;

  explicit StagedMatch(MatchOptions options) : m_Options(std::move(options)) {
    Network.Weather = m_Options.Weather;
    StartServer();
    Require(RunUntil([&] { return Port != 0; }), "the server takes no players");
    m_Scope.emplace(*m_Server);
    m_Match = engine::FindFirst<server::VornControllerBattleGround>()->Match();
    if (m_Options.Joins) JoinAll();
  }
  ~StagedMatch() {
    m_Scope.reset();
    engine::Application::Scope scope(m_Outside);
    m_Clients.clear();
    m_Supervisor.reset();
  }

  server::ServerMatch& Server() { return *m_Match; }
  peer::SupervisorPeer& Supervisor() { return *m_Supervisor; }
  // The application that contains the supervisor. It also advances the server.
  engine::Application& Outside() { return m_Outside; }
  VornActorCharacter& Actor(int32_t userId) { return *FindCharacter(userId); }
  net::InventoryData& Inventory(int32_t userId) { return *Actor(userId).UserDetail->Inventory; }
  // The supervisor reports that the user does not come back.
  void Remove(int32_t userId) {
    const engine::Application::Scope scope(m_Outside);
    m_Supervisor->Remove(1, userId);
  }
  // Returns the user's scripted client. The first call creates it, with an address of its own.
  ScriptedClient& Client(int32_t userId) {
    const std::string ip = "10.0." + std::to_string(m_Clients.size() / 250) + "." +
                           std::to_string(m_Clients.size() % 250 + 1);
    return m_Clients
        .try_emplace(userId, userId, ip, m_Outside, &Network,
                     [this](const auto& condition) { return RunUntil(condition); })
        .first->second;
  }
  ScriptedClient& Connect(int32_t userId) {
    ScriptedClient& client = Client(userId);
    client.Connect(Port);
    Require(RunUntil([&] { return client.IsConnected(); }), "a client cannot connect");
    return client;
  }
  // Connects the client again and registers.
  net::RegisterResponse Join(int32_t userId) {
    Connect(userId).Forget();
    Client(userId).Register(userId);
    return Client(userId).Await<net::RegisterResponse>();
  }

  void Step(double seconds = Frame) {
    m_Outside.Step(seconds);
    UpdateClients();
    if (OnStep) OnStep(seconds);
  }
  void UpdateClients() {
    for (auto& [userId, client] : m_Clients) client.Update();
  }
  void Run(double seconds) {
    for (double run = 0; run < seconds - Frame / 2; run += Frame) Step();
  }
  bool RunUntil(const std::function<bool()>& condition, double atMostSeconds = 30) {
    for (double run = 0; run < atMostSeconds && !condition(); run += Frame) Step();
    return condition();
  }
  // Runs until the match is in this state and the clients have been informed. Throws if that takes
  // too long.
  void RunUntil(net::MatchTimeState state, double atMostSeconds = 60) {
    Require(RunUntil([&] { return Server().Data.TimeState >= state; }, atMostSeconds),
            "the match does not come to " + engine::EnumText(state));
    Run(0.1);
  }
  // Waits for the web service in real time. The simulated clock stands still meanwhile.
  void RunUntilExit() {
    for (double run = 0; run < 30 && !ExitCode; run += Frame) {
      while (Server().Upload.IsWaitingForAnswer()) Step(0);
      Step();
    }
  }

  void Place(int32_t userId, float x, float z) {
    Actor(userId).WarpTo({x, 0, z});
    Actor(userId).UpdatePosition();
  }
  // Places a player next to another one, close enough for an attack or a rescue, and turns it
  // towards the other.
  void PlaceBeside(int32_t userId, int32_t otherId) {
    Place(otherId, 50, 50);
    Place(userId, 50, 49.2F);
    Actor(userId).SetDirection({0, 0, 1});
    Run(0.2);
  }
  void Give(int32_t userId, int32_t itemId, net::ItemGroupType group, int32_t quantity = 1) {
    Server().Items.GeneratePickupItemRequest(
        {net::InventorySource::Backpack, 0, itemId, group, quantity, 0}, userId);
  }
  // Takes all hit points. The first time, this knocks the player down. The second time, it kills.
  void Strike(int32_t userId, int32_t byUserId = 0) {
    CombatSystem::I().PerformApplyDamage(
        &Actor(userId),
        {.Caster = FindCharacter(byUserId), .Net = 1'000'000, .IsIgnoreImmune = true});
    Server().Ranking.Update();
  }

  net::MemoryNetwork Network;
  peer::WebPeer Web{"peers/web/content"};
  uint16_t Port = 0;  // the port of the battle server
  // Advances further applications, such as complete clients.
  std::function<void(double)> OnStep;

  // The results that have reached the supervisor.
  std::map<int32_t, net::UserEndMatchData> Results;
  std::vector<int32_t> DonePlayers;
  std::optional<int> ExitCode;
  // The server's log, and the errors in it.
  std::string Log;
  std::vector<std::string> Errors;

 private:
  void Require(bool holds, const std::string& otherwise) const {
    if (!holds) throw std::runtime_error(otherwise + "\n" + Log);
  }

  void StartServer() {
    engine::Application::Scope scope(m_Outside);
    peer::MatchOrder order{
        .MatchType = m_Options.MatchType, .MapId = m_Options.MapId, .CountdownTime = 1};
    for (const auto& userIds : m_Options.Parties) {
      order.Parties.push_back(
          peer::SupervisorPeer::MakeParty(int32_t(order.Parties.size()) + 1, userIds));
    }
    if (!m_Options.Observers.empty()) {
      order.Parties.push_back(
          peer::SupervisorPeer::MakeParty(1000, m_Options.Observers, net::EnterMode::Observer));
    }
    for (const int32_t userId : m_Options.HasPlaceKeys ? AllUsers() : std::vector<int32_t>()) {
      Client(userId).PlaceKey = net::DrawPlaceKey();
      order.Parties.push_back(net::EntryOfPlaceKey(userId, Client(userId).PlaceKey));
    }
    order.OnReady = [this](uint16_t port) { Port = port; };
    order.OnResult = [this](const auto& result) { Results[result.UserId] = result; };
    order.OnPlayerDone = [this](int32_t userId) { DonePlayers.push_back(userId); };
    order.OnEnded = [this](int exitCode) { ExitCode = exitCode; };

    std::vector<std::string> arguments = m_Options.Arguments;
    arguments.insert(arguments.end(),
                     {"-metadataurl", Web.Address() + "/masterdata", "-apiurl", Web.Address()});
    Network.Join();
    m_Supervisor.emplace(peer::LaunchInMemory(
        {.Network = &Network,
         .ContentFolders = {"tests/battle/content", "packages/server", "content"},
         .Arguments = arguments,
         .OnCreated = [this](engine::Application& server) { Follow(server); },
         .OnLoaded = [this, parties = order.Parties](engine::Application&) { SetUp(parties); }}));
    // The supervisor must not end a server that a test keeps waiting.
    m_Supervisor->Patience = {.Silence = 1e9, .Match = 1e9};
    m_Outside.AddStep(engine::Phase::Arrivals, [this] { m_Supervisor->Update(); });
    m_Supervisor->Order(std::move(order));
  }

  void Follow(engine::Application& server) {
    m_Server = &server;
    engine::Local<engine::Log>().PrintsToConsole = false;
    engine::Local<engine::Log>().Written.Add(this, [this](const engine::LogEntry& entry) {
      Log += entry.Text + "\n";
      if (entry.Kind == engine::LogKind::Error) Errors.push_back(entry.Text);
    });
  }

  void SetUp(const std::vector<Shared<net::PartyGameData>>& parties) {
    engine::Local<engine::Random>().Seed(m_Options.Seed);
    data::GameConfigModel& config = data::GameConfigModel::I();
    config.MaxBotGenerate = m_Options.Bots;
    config.ParachuteDelayTime = 1;
    if (!m_Options.HasFall) config.ParachuteDropTime = config.ParachuteSlowDropTime = 0;
    data::WorldMap& map = *data::FindRow<data::WorldMap>(m_Options.MapId);
    map.MaxPlayer = std::max(map.MaxPlayer, m_Options.Bots + 8);
    if (!m_Options.IsOnSchoolGrounds) {
      map.AssetPath = "ScriptableObject/Map/Flat";
      map.SizeX = map.SizeZ = 100;
      map.SpawnPointX = map.SpawnPointZ = 30;
      map.SpawnPoints.Clear();
      map.SafeZones.Clear();
    }
    const auto skills = server::CreateUserSkillList();
    for (const auto& party : parties) {
      for (const auto& member : party->UserGameDataList) member->Data->UserSkillList = skills;
    }
    if (m_Options.Configure) m_Options.Configure(config);
  }

  std::vector<int32_t> AllUsers() const {
    std::vector<int32_t> userIds;
    for (const auto& party : m_Options.Parties)
      userIds.insert(userIds.end(), party.begin(), party.end());
    userIds.insert(userIds.end(), m_Options.Observers.begin(), m_Options.Observers.end());
    return userIds;
  }
  void JoinAll() {
    for (const int32_t userId : AllUsers()) Require(Join(userId).Success, "a user is turned away");
    for (const int32_t userId : AllUsers()) Client(userId).ConfirmReady();
  }

  MatchOptions m_Options;
  // For the supervisor and the scripted clients.
  engine::Application m_Outside{{.ContentFolders = {"content"}}};
  std::optional<peer::SupervisorPeer> m_Supervisor;
  std::map<int32_t, ScriptedClient> m_Clients;
  engine::Application* m_Server = nullptr;
  std::optional<engine::Application::Scope> m_Scope;
  Ref<server::ServerMatch> m_Match;
};

}  // namespace battle

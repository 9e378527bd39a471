#pragma once

#include <cstdlib>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <thread>

#include "StagedMatch.h"
#include "engine/device/Files.h"

namespace battle {

// A copy of the game's tables that a test can change, for a battle server that runs as a separate
// process.
class ChangedTables {
 public:
  ChangedTables() {
    Folder = mkdtemp(Folder.data());
    std::filesystem::copy("content/MasterData", Folder + "/MasterData",
                          std::filesystem::copy_options::recursive);
  }
  ChangedTables(const ChangedTables&) = delete;
  ~ChangedTables() { std::filesystem::remove_all(Folder); }

  void Configure(const std::string& key, const std::string& value) {
    Change("GameConfig", [&](nlohmann::json& rows) {
      rows.push_back({{"id", 1000 + rows.size()}, {"config_key", key}, {"config_value", value}});
    });
  }
  void SetOnMap(const std::string& column, const nlohmann::json& value) {
    Change("WorldMap", [&](nlohmann::json& rows) { rows[0][column] = value; });
  }

  std::string Folder = std::filesystem::temp_directory_path() / "tables-XXXXXX";

 private:
  void Change(const std::string& table, const std::function<void(nlohmann::json&)>& edit) const {
    const std::string path = Folder + "/MasterData/" + table + ".json";
    auto rows = nlohmann::json::parse(engine::ReadWholeFile(path).value());
    edit(rows);
    engine::ReplaceFile(path, rows.dump());
  }
};

// Can redirect the connections between a server and its clients.
struct ServerRoad {
  // Returns the port through which the next client reaches the server's port.
  std::function<uint16_t(uint16_t)> Route = [](uint16_t port) { return port; };
  std::function<void()> OnFrame = [] {};
};

// Runs the battle server as a separate process, on the real network and in real time. Each user is
// a party of its own, with a scripted client that has registered and is ready.
class ServerProcess {
 public:
  ServerProcess(const ChangedTables& tables, const std::vector<int32_t>& userIds,
                ServerRoad road = {})
      : Web("peers/web/content", 0, tables.Folder), m_Road(std::move(road)) {
    uint16_t port = 0;
    peer::MatchOrder order{
        .CountdownTime = 1,
        .OnReady = [&](uint16_t ready) { port = ready; },
        .OnResult = [this](const auto& result) { Credited.push_back(result.UserId); },
        .OnEnded = [this](int code) { ExitCode = code; }};
    for (const int32_t userId : userIds) {
      order.Parties.push_back(peer::SupervisorPeer::MakeParty(userId, {userId}));
    }
    m_Supervisor.Order(std::move(order));
    RunUntil([&] { return port != 0 || ExitCode; });
    if (port == 0) throw std::runtime_error("the server takes no players");
    for (const int32_t userId : userIds) Join(userId, port);
  }

  // Waits up to a minute.
  bool RunUntil(const std::function<bool()>& condition) {
    for (int frame = 0; frame < 6000 && !condition(); ++frame) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      m_Outside.Step(0.01);
      m_Supervisor.Update();
      for (auto& [userId, client] : m_Clients) client.Update();
      m_Road.OnFrame();
    }
    return condition();
  }
  void RunFor(double seconds) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    RunUntil([&] { return std::chrono::steady_clock::now() >= end; });
  }
  ScriptedClient& Client(int32_t userId) { return m_Clients.at(userId); }

  const peer::WebPeer Web;
  std::vector<int32_t> Credited;  // the users whose results have reached the supervisor
  std::optional<int> ExitCode;

 private:
  void Join(int32_t userId, uint16_t port) {
    const auto run = [this](const auto& condition) { return RunUntil(condition); };
    ScriptedClient& client =
        m_Clients.try_emplace(userId, userId, "", m_Outside, nullptr, run).first->second;
    client.Connect(m_Road.Route(port));
    if (!RunUntil([&] { return client.IsConnected(); }))
      throw std::runtime_error("a client cannot connect");
    client.Register(userId);
    client.ConfirmReady();
  }

  ServerRoad m_Road;
  engine::Application m_Outside{{.ContentFolders = {"content"}}};
  const engine::Application::Scope m_Scope{m_Outside};
  peer::SupervisorPeer m_Supervisor{peer::LaunchProcesses(
      std::filesystem::read_symlink("/proc/self/exe").parent_path() / "royale",
      {"-package", "packages/server", "-metadataurl", Web.Address() + "/masterdata", "-apiurl",
       Web.Address(), "-cheats"})};
  std::map<int32_t, ScriptedClient> m_Clients;
};

}  // namespace battle

/*
 * Runs an HTTP server on a thread of its own and answers from a folder, the game's content and
 * memory. Suffer sees each request first and may hold it, delay it or answer with an error; then a
 * route stores or lists results, sets the simulated errors or looks for a file. Callers outside
 * and the handlers share errors, results and published tables under one lock. Tables from the
 * content are found only after a request for version.json has published them.
 */
#include "WebPeer.h"

#include <httplib.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <thread>
#include <vector>

#include "MasterData.h"
#include "engine/device/Files.h"
#include "engine/text/Format.h"
#include "engine/text/Hash.h"

namespace peer {

class WebPeer::Server {
 public:
  Server(std::string folder, int port, std::string content, Judge isBattleServer)
      : m_Folder(std::move(folder)),
        m_Content(std::move(content)),
        m_IsBattleServer(std::move(isBattleServer)) {
    // Otherwise an idle open connection would delay the shutdown.
    m_Server.set_keep_alive_max_count(1);
    // With the library's default options, two servers could share a port.
    m_Server.set_socket_options([this](socket_t socket) {
      m_Listener = socket;
      const int yes = 1;
      setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    using httplib::Request, httplib::Response;
    m_Server.set_pre_routing_handler(
        [this](const Request& request, Response& answer) { return Suffer(request, answer); });
    m_Server.Post("/v1/game/result", [this](const Request& request, Response& answer) {
      TakeResult(request, answer);
    });
    m_Server.Get("/v1/game/result", [this](const Request& request, Response& answer) {
      const bool isPart = request.has_param("after");
      // A client that already has 3 results sends after=3 and gets those from index 3 on. Text
      // that is not a number makes stoull throw, which ends in the exception handler as status
      // 500.
      const auto first = isPart ? std::stoull(request.get_param_value("after")) : 0;
      answer.set_content(DescribeResults(first), "application/json");
    });
    // Simulates errors: curl '127.0.0.1:7080/trouble?path=/masterdata&status=503'
    m_Server.Get("/trouble", [this](const Request& request, Response&) {
      const auto number = [&](const char* name, int64_t otherwise) {
        return request.has_param(name) ? std::stoll(request.get_param_value(name)) : otherwise;
      };
      // Each call replaces all settings, so parameters left out lose their effect. Without
      // parameters, the page ends the errors and releases held answers.
      Trouble trouble{.DelayMilliseconds = int(number("delay", 0)),
                      .Status = int(number("status", 0)),
                      .CutAt = number("cut", -1)};
      if (request.has_param("path")) trouble.Path = request.get_param_value("path");
      Make(trouble);
    });
    // Must be registered last, because the library takes the first route that matches, and this
    // one matches every path.
    m_Server.Get(".*",
                 [this](const Request& request, Response& answer) { HandOut(request, answer); });

    m_Server.set_exception_handler(
        [](const Request& request, Response& answer, const std::exception_ptr& thrown) {
          answer.status = 500;
          try {
            std::rethrow_exception(thrown);
          } catch (const std::exception& error) {
            std::fprintf(stderr, "%s: %s\n", request.path.c_str(), error.what());
            answer.set_content(error.what(), "text/plain");
          }
        });

    m_Port = port == 0 ? m_Server.bind_to_any_port(Host) : port;
    if (port != 0 && !m_Server.bind_to_port(Host, port)) {
      throw std::runtime_error(
          engine::Format("port {0} is in use; another peer_web may be running", port));
    }
    // By default, only five connections can wait. Any further client would try again after a full
    // second.
    listen(m_Listener, SOMAXCONN);
    // The constructor returns only once the server runs. Otherwise a quick destructor could call
    // stop before the loop has started, where it has no effect, and then wait in join forever.
    m_Thread = std::thread([this] { m_Server.listen_after_bind(); });
    while (!m_Server.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  ~Server() {
    // Releases the handlers that wait in Suffer. The server's thread ends only after its handlers,
    // so join would otherwise never return while answers are held.
    Make({});
    m_Server.stop();
    m_Thread.join();
  }

  std::string Address() const { return engine::Format("http://{0}:{1}", Host, m_Port); }
  void Make(Trouble trouble) {
    const std::lock_guard guard(m_Lock);
    m_Trouble = std::move(trouble);
  }
  bool IsSlow() const {
    const std::lock_guard guard(m_Lock);
    return m_Trouble.IsHeld || m_Trouble.DelayMilliseconds > 0;
  }
  std::vector<std::string> Results() const {
    const std::lock_guard guard(m_Lock);
    return m_Results;
  }

 private:
  using Handled = httplib::Server::HandlerResponse;
  static constexpr const char* Host = "127.0.0.1";

  // Returns a copy, so that callers can sleep without holding the lock. The path is compared as
  // plain text: /masterdata also covers /masterdata2. Other paths get a Trouble without effect.
  Trouble TroubleAt(const std::string& path) const {
    const std::lock_guard guard(m_Lock);
    return path.starts_with(m_Trouble.Path) ? m_Trouble : Trouble();
  }
  Handled Suffer(const httplib::Request& request, httplib::Response& answer) const {
    // This page must keep working, to end the simulated errors.
    if (request.path == "/trouble") return Handled::Unhandled;
    while (TroubleAt(request.path).IsHeld)
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    // Read again after the wait, so that a released request meets the errors set by the Make that
    // released it. With a delay of 200 and status 503, it gets 503 after 200 ms. CutAt is applied
    // later, in HandOut.
    const Trouble trouble = TroubleAt(request.path);
    std::this_thread::sleep_for(std::chrono::milliseconds(trouble.DelayMilliseconds));
    if (trouble.Status == 0) return Handled::Unhandled;
    answer.status = trouble.Status;
    return Handled::Handled;
  }

  // The other addresses of this machine have ports of their own, which may have the same numbers.
  bool IsBattleServer(const httplib::Request& request) const {
    return request.remote_addr == Host && m_IsBattleServer(uint16_t(request.remote_port));
  }

  void TakeResult(const httplib::Request& request, httplib::Response& answer) {
    // Without a judge this check must be skipped, because calling an empty std::function throws.
    if (m_IsBattleServer && !IsBattleServer(request)) {
      std::fprintf(stderr,
                   "Results were refused, because no supervisor has started their sender\n");
      answer.status = 403;
      return;
    }
    const nlohmann::json result = nlohmann::json::parse(request.body, nullptr, false);
    if (!result.is_object() || !result.contains("players")) {
      answer.status = 400;
      return;
    }
    const std::lock_guard guard(m_Lock);
    // Stored as valid JSON text, which DescribeResults can join into an array without parsing it.
    m_Results.push_back(result.dump());
  }
  // The number of all results, and those after the given number.
  std::string DescribeResults(std::size_t first) const {
    const std::lock_guard guard(m_Lock);
    // The count covers all results, so a client can send it as its next "after". With 3 results
    // and first = 2, the list holds only the last one; from 3 on it is empty.
    std::string text = "{\"count\":" + std::to_string(m_Results.size()) + ",\"results\":[";
    for (std::size_t i = first; i < m_Results.size(); ++i) {
      text += (i > first ? "," : "") + m_Results[i];
    }
    return text + "]}";
  }

  std::optional<std::string> Find(const std::string& path) {
    const std::filesystem::path parts = path;
    if (std::find(parts.begin(), parts.end(), "..") != parts.end()) return std::nullopt;
    if (auto bytes = engine::ReadWholeFile(m_Folder + path)) return bytes;
    if (path.starts_with("/Picture/")) return engine::ReadWholeFile(m_Content + path);
    const std::string tables = "/masterdata/";
    return path.starts_with(tables) ? FindTable(path.substr(tables.size())) : std::nullopt;
  }
  // If the folder contains banners, the game's setting for them is switched on.
  std::map<std::string, std::string> Settings() const {
    if (!std::filesystem::exists(m_Folder + "/ads.json")) return {};
    return {{"IS_ENABLE_ADS", "1"}, {"ADSPACE_JSON_PATH", Address() + "/ads.json"}};
  }
  std::optional<std::string> FindTable(const std::string& path) {
    // Held while the tables are converted, so other requests that need the lock wait. Settings is
    // called under it and must not take it, as the mutex is not recursive.
    const std::lock_guard guard(m_Lock);
    if (path == "version.json") {
      // Each request for version.json converts the tables again for the current local time. Other
      // addresses are only looked up in what such requests have published.
      const auto now = engine::DateTime::FromUnixSeconds(std::time(nullptr)).ToLocal();
      // Older tables stay available, because a client may still be loading them.
      for (auto& [address, text] :
           PublishMasterData(m_Content + "/MasterData", Settings(), Term::Of(now))) {
        m_Published[address] = std::move(text);
      }
    }
    const auto found = m_Published.find(path);
    return found != m_Published.end() ? std::optional(found->second) : std::nullopt;
  }

  void HandOut(const httplib::Request& request, httplib::Response& answer) {
    const auto bytes = Find(request.path);
    if (!bytes) {
      answer.status = 404;
      return;
    }
    const std::string tag = engine::Format("\"{0}\"", engine::Md5(*bytes));
    answer.set_header("ETag", tag);
    if (request.has_header("If-Range") && request.get_header_value("If-Range") != tag) {
      // The library ignores If-Range and would continue a download in the middle of a changed file.
      const_cast<httplib::Request&>(request).ranges.clear();
    }
    const int64_t cutAt = TroubleAt(request.path).CutAt;
    if (cutAt < 0 || cutAt >= int64_t(bytes->size())) {
      // The library compresses pages and tables.
      answer.set_content(*bytes, request.path.ends_with(".html")   ? "text/html"
                                 : request.path.ends_with(".json") ? "application/json"
                                                                   : "application/octet-stream");
      return;
    }
    // The provider runs after HandOut has returned, so it owns a copy of the bytes.
    answer.set_content_provider(bytes->size(), "application/octet-stream",
                                [bytes = *bytes, most = std::size_t(cutAt)](
                                    std::size_t from, std::size_t count, httplib::DataSink& sink) {
                                  // The full size is announced, but a call that sends less than it
                                  // was asked for returns false, and the library breaks off. With
                                  // 1000 bytes and a CutAt of 300, the first answer ends after
                                  // 300. A client that resumes there gets bytes 300 to 599, and
                                  // its fourth request, for the last 100, succeeds.
                                  const std::size_t part = std::min(count, most);
                                  return sink.write(bytes.data() + from, part) && part == count;
                                });
  }

  std::string m_Folder;
  std::string m_Content;
  Judge m_IsBattleServer;
  httplib::Server m_Server;
  socket_t m_Listener = INVALID_SOCKET;
  int m_Port = 0;
  std::thread m_Thread;
  // Guards m_Trouble, m_Results and m_Published. Folder, content, judge and port are set before
  // the thread starts and are then read without it.
  mutable std::mutex m_Lock;
  Trouble m_Trouble;
  std::vector<std::string> m_Results;  // the results of matches, in the order of their arrival
  std::map<std::string, std::string> m_Published;  // tables, by their address
};

WebPeer::WebPeer(std::string folder, int port, std::string content, Judge isBattleServer)
    : m_Server(std::make_unique<Server>(std::move(folder), port, std::move(content),
                                        std::move(isBattleServer))) {}
// Defined here, where Server is complete, because unique_ptr needs that to delete it.
WebPeer::~WebPeer() = default;

std::string WebPeer::Address() const {
  return m_Server->Address();
}

std::vector<std::string> WebPeer::Results() const {
  return m_Server->Results();
}

void WebPeer::Make(Trouble trouble) {
  m_Server->Make(std::move(trouble));
}
bool WebPeer::IsSlow() const {
  return m_Server->IsSlow();
}

}  // namespace peer

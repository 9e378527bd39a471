#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace peer {

// Simulates errors for all addresses below a path.
struct Trouble {
  std::string Path = "/";
  int DelayMilliseconds = 0;
  int Status = 0;      // replaces every answer with this error
  int64_t CutAt = -1;  // if set, every answer ends after this many bytes
  // Holds back all answers until the next call of Make. They are then subject to its errors.
  bool IsHeld = false;
};

// Stands in for the game's web servers, on this machine only. It serves the files of a folder, and
// the current tables and pictures of the game's content. It also receives the results of matches.
class WebPeer {
 public:
  // Tells by the port of a sender on this machine whether it may report results.
  using Judge = std::function<bool(uint16_t port)>;

  // Throws if the port is in use. Port 0 takes any free one. Files in the folder hide files of the
  // same name in the content. Without a judge, everybody may report results.
  explicit WebPeer(std::string folder, int port = 0, std::string content = "content",
                   Judge isBattleServer = nullptr);
  ~WebPeer();

  std::string Address() const;
  // Replaces the simulated errors. An empty Trouble ends them.
  void Make(Trouble trouble);
  // Whether answers are held back or delayed.
  bool IsSlow() const;
  // Returns the results of matches as JSON texts, in the order of their arrival.
  std::vector<std::string> Results() const;

 private:
  class Server;
  std::unique_ptr<Server> m_Server;
};

}  // namespace peer

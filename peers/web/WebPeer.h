#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace peer {

// How the answers below a path go wrong.
struct Trouble {
  std::string Path = "/";
  int DelayMilliseconds = 0;
  int Status = 0;      // An error that replaces each answer.
  int64_t CutAt = -1;  // every answer breaks off after so many bytes
  // Answers wait until another trouble takes the place of this one, and then suffer that.
  bool IsHeld = false;
};

// Stands in for the web servers of the game, on this machine only: hands out the files of a folder,
// the game's tables and its pictures, as they are at that moment, and takes the results of matches.
class WebPeer {
 public:
  // Throws where the port is taken; 0 takes any that is free. Files of the folder go before the
  // game's content.
  explicit WebPeer(std::string folder, int port = 0, std::string content = "content");
  ~WebPeer();

  std::string Address() const;
  // In place of the trouble before; none ends it.
  void Make(Trouble trouble);
  // The JSON documents of finished matches, in the order of their arrival.
  std::vector<std::string> Results() const;

 private:
  class Server;
  std::unique_ptr<Server> m_Server;
};

}  // namespace peer

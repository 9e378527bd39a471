#include <csignal>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <string>

#include "WebPeer.h"

// peer_web [FOLDER [PORT]], until it is interrupted. Without a folder it is the peer's own, beside
// the build folder, where this program and the game's content are found from anywhere.
int main(int count, char** arguments) {
  // Every thread takes over that these signals wait for sigwait.
  sigset_t ends;
  sigemptyset(&ends);
  sigaddset(&ends, SIGINT);
  sigaddset(&ends, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);
  try {
    const std::string project =
        std::filesystem::canonical("/proc/self/exe").parent_path().parent_path().string();
    const std::string folder = count > 1 ? arguments[1] : project + "/peers/web/content";
    const peer::WebPeer web(folder, count > 2 ? std::stoi(arguments[2]) : 7080,
                            project + "/content");
    std::printf("%s hands out %s\n", web.Address().c_str(), folder.c_str());
    std::fflush(stdout);
    int signal = 0;
    sigwait(&ends, &signal);
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}

/*
 * Serves a folder through a WebPeer from the command line, while the main thread sleeps until
 * SIGINT or SIGTERM arrives. Errors at the start, such as a bad folder or port, are printed and
 * give exit code 1.
 */
#include <csignal>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <stdexcept>
#include <string>

#include "../Processes.h"
#include "WebPeer.h"
#include "engine/device/Files.h"

// Runs until it is interrupted.
int main(int count, char** arguments) {
  // Threads inherit this mask, so that only sigwait receives these signals.
  sigset_t ends;
  sigemptyset(&ends);
  sigaddset(&ends, SIGINT);
  sigaddset(&ends, SIGTERM);
  // Must come before WebPeer is created, because its constructor already starts threads.
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);
  try {
    const std::string project = engine::InstallationFolder();
    const std::string folder = count > 1 ? arguments[1] : project + "/peers/web/content";
    if (!std::filesystem::is_directory(folder)) {
      throw std::invalid_argument(
          "peer_web [FOLDER [PORT]]\n"
          "Serves the files in the folder, by default those in peers/web/content, at port 7080.");
    }
    const peer::WebPeer web(folder, count > 2 ? std::stoi(arguments[2]) : 7080,
                            project + "/content", &peer::BelongsToBattleServer);
    std::printf("%s serves the files in %s\n", web.Address().c_str(), folder.c_str());
    // Output to a pipe is buffered, so without this a reader would not see the address while the
    // server runs.
    std::fflush(stdout);
    int signal = 0;
    sigwait(&ends, &signal);
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}

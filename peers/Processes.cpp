/*
 * Finds out from Linux's /proc folder which program a process runs and whether it holds a socket.
 * BelongsToBattleServer goes through the processes, picks battle servers by their own program and
 * that of their parent, and searches their open files for the port. A link that cannot be read,
 * for instance because the process has ended, gives an empty path and so matches nothing.
 */
#include "Processes.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <sstream>
#include <system_error>
#include <vector>

#include "engine/text/Format.h"
#include "engine/text/Strings.h"

namespace peer {
namespace {

namespace fs = std::filesystem;

fs::path FolderOf(pid_t process) {
  return "/proc/" + std::to_string(process);
}

// Returns the links to the sockets at this port, as a process has them among its files.
std::vector<fs::path> SocketsAt(const std::string& protocol, uint16_t port) {
  // The table shows ports as four hexadecimal digits. Port 8080 is found by ":1F90".
  const std::string ending = ":" + engine::ToText(port, "X4");
  std::vector<fs::path> sockets;
  std::ifstream table("/proc/net/" + protocol);
  for (std::string line; std::getline(table, line);) {
    // Column 1 is the local address with its port, and column 9 is the inode number, which also
    // appears in the link of an open socket.
    constexpr std::size_t Address = 1, Number = 9;
    std::istringstream text(line);
    const std::vector<std::string> row{std::istream_iterator<std::string>(text), {}};
    if (row.size() > Number && row[Address].ends_with(ending))
      sockets.emplace_back("socket:[" + row[Number] + "]");
  }
  return sockets;
}

pid_t ParentOf(pid_t process) {
  std::ifstream status(FolderOf(process) / "status");
  for (std::string word; status >> word;) {
    // If the process is gone, the loop finds nothing and the result is 0. No program runs under
    // that number, so Runs is then false.
    if (pid_t parent = 0; word == "PPid:" && status >> parent) return parent;
  }
  return 0;
}

// Whether the process runs this program from the same folder as the present one. The program may
// have been built again since then.
bool Runs(pid_t process, const std::string& program) {
  std::error_code error;
  const fs::path folder = fs::read_symlink("/proc/self/exe", error).parent_path();
  const fs::path path = fs::read_symlink(FolderOf(process) / "exe", error);
  // Linux adds " (deleted)" to the link when the file of a running program has been removed or
  // replaced.
  return path == folder / program || path == folder / (program + " (deleted)");
}

bool IsBattleServer(pid_t process) {
  if (!Runs(process, "royale")) return false;
  const pid_t parent = ParentOf(process);
  return Runs(parent, "peer_lobby") || Runs(parent, "peer_supervisor");
}

}  // namespace

bool HasSocket(pid_t process, const std::string& protocol, uint16_t port) {
  std::error_code error;
  const fs::directory_iterator files(FolderOf(process) / "fd", error);
  const std::vector<fs::path> sockets = SocketsAt(protocol, port);
  return std::ranges::any_of(files, [&](const auto& file) {
    return std::ranges::count(sockets, fs::read_symlink(file, error)) > 0;
  });
}

bool BelongsToBattleServer(uint16_t port) {
  std::error_code error;
  return std::ranges::any_of(fs::directory_iterator("/proc", error), [&](const auto& entry) {
    // Names that are not numbers, such as "self", are no processes.
    const auto process = engine::TryParseInt(entry.path().filename().string());
    return process && IsBattleServer(*process) && HasSocket(*process, "tcp", port);
  });
}

}  // namespace peer

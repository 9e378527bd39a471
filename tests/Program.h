/*
 * Starts a child process and collects what it prints through a pipe. Output and ExitCode only look
 * at what is there and never wait, so a test can call them repeatedly while the program runs.
 */
#pragma once

#include <poll.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace tests {

// Runs a program of the build folder as a separate process. The process ends with the test.
class Program {
 public:
  Program(const std::string& name, std::vector<std::string> arguments) {
    const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    arguments.insert(arguments.begin(), folder / name);
    std::vector<char*> words;
    // These pointers lead into the arguments, which must stay unchanged until execv.
    for (std::string& word : arguments) words.push_back(word.data());
    words.push_back(nullptr);
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("there is no pipe");
    Id = fork();
    if (Id == 0) {
      // Ends the child even if the test crashes and no destructor runs.
      prctl(PR_SET_PDEATHSIG, SIGKILL);
      dup2(ends[1], STDOUT_FILENO);
      dup2(ends[1], STDERR_FILENO);
      closefrom(STDERR_FILENO + 1);
      execv(words[0], words.data());
      // Reached only if execv fails. It skips the exit handlers copied from the test.
      _exit(127);
    }
    // While this copy is open, reading would never report the end of the output.
    close(ends[1]);
    m_Output = ends[0];
  }
  Program(const Program&) = delete;
  ~Program() {
    // A process that was already waited for must not be killed, as its id may belong to another
    // one.
    if (!ExitCode()) {
      kill(Id, SIGKILL);
      waitpid(Id, nullptr, 0);
    }
    close(m_Output);
  }

  // Returns everything that the program has printed so far.
  const std::string& Output() {
    char bytes[4096];
    for (pollfd arrival{m_Output, POLLIN}; poll(&arrival, 1, 0) > 0;) {
      const ssize_t count = read(m_Output, bytes, sizeof bytes);
      if (count <= 0) break;
      m_Text.append(bytes, std::size_t(count));
    }
    return m_Text;
  }
  // None while the program is running.
  std::optional<int> ExitCode() {
    int status = 0;
    if (!m_ExitCode && waitpid(Id, &status, WNOHANG) == Id) {
      // A program killed by signal 9 gives 128 + 9 = 137.
      m_ExitCode = WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
    }
    return m_ExitCode;
  }

  pid_t Id = 0;

 private:
  int m_Output = 0;
  std::string m_Text;
  std::optional<int> m_ExitCode;
};

}  // namespace tests

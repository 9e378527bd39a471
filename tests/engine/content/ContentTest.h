#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <string>
#include <thread>
#include <vector>

#include "engine/core/Application.h"
#include "engine/core/Log.h"

namespace engine {

// An application with a temporary content folder, which a test fills with small files.
class ContentTest : public testing::Test {
 protected:
  ContentTest() {
    Local<Log>().PrintsToConsole = false;
    Local<Log>().Written.Add(&Logged,
                             [this](const LogEntry& entry) { Logged.push_back(entry.Text); });
  }
  ~ContentTest() override { std::filesystem::remove_all(m_Folder); }

  void Write(const std::string& path, const std::string& text) {
    const std::filesystem::path file = std::filesystem::path(m_Folder) / path;
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file, std::ios::binary) << text;
  }

  // Waits for the result of another thread. Returns false if that takes too long.
  template <class Condition>
  bool WaitFor(Condition holds) {
    for (int i = 0; i < 10'000 && !holds(); ++i) {
      m_Application.Step(0.001);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return holds();
  }

  static std::string MakeFolder() {
    std::string name = testing::TempDir() + "content-XXXXXX";
    if (mkdtemp(name.data()) == nullptr) throw std::runtime_error("no folder " + name);
    return name;
  }

  std::vector<std::string> Logged;
  std::string m_Folder = MakeFolder();
  Application m_Application{{.ContentFolders = {m_Folder}}};
  Application::Scope m_Scope{m_Application};
};

}  // namespace engine

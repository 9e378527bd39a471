#pragma once

#include <string>

#include "engine/core/Application.h"
#include "engine/core/Log.h"

namespace battle::server {

// The exit codes of a process that cannot play its match.
enum class ExitCode { CannotStart = 1, NoSupervisor = 2, NoPlayers = 3 };

inline void GiveUp(ExitCode code, const std::string& reason) {
  engine::LogError("The battle server gives up: " + reason);
  engine::Application::Current().Quit(int(code));
}

}  // namespace battle::server

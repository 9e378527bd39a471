#pragma once

#include <memory>

#include "engine/core/Component.h"

namespace debug {

class CheatCommands;

// Makes the battle server accept commands from the testers' console. This needs the argument
// -cheats and a build mode other than production.
class ServerCheats : public engine::Component {
 public:
  ServerCheats();
  ~ServerCheats() override;

  void OnStart() override;

 private:
  engine::Routine ListenWhenLoaded();

  std::unique_ptr<CheatCommands> m_Commands;
};

}  // namespace debug

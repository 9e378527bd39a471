#pragma once

#include <memory>

#include "engine/core/Component.h"

namespace debug {

class CheatCommands;

// Lets the battle server beside it obey the testers' console. That takes the argument -cheats and a
// build mode other than production; otherwise nobody listens to those messages.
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

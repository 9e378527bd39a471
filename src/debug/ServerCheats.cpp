/*
 * Waits until the battle controller has a match, then builds a CheatCommands object on it, which
 * this component owns. OnStart decides once whether the waiting begins at all.
 */
#include "debug/ServerCheats.h"

#include <algorithm>

#include "battle/server/ServerMatch.h"
#include "battle/server/VornControllerBattleGround.h"
#include "debug/CheatCommands.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace debug {

REGISTER_CLASS(ServerCheats, "Zarn.Vorn.Debug.ServerCheats");

ServerCheats::ServerCheats() = default;
// Defined here because m_Commands can only be destroyed where CheatCommands is a complete type.
ServerCheats::~ServerCheats() = default;

void ServerCheats::OnStart() {
  if (std::ranges::count(engine::Application::Current().Options().Arguments, "-cheats") == 0)
    return;
  if (framework::IsProduction()) return engine::LogWarning("-cheats is ignored in production");
  StartRoutine(ListenWhenLoaded());
}

engine::Routine ServerCheats::ListenWhenLoaded() {
  const auto controller = GetObject().GetComponent<battle::server::VornControllerBattleGround>();
  // The controller may have no match yet at the start, and the next line dereferences it.
  co_await engine::Until([controller] { return bool(controller->Match()); });
  m_Commands = std::make_unique<CheatCommands>(*controller->Match());
  engine::LogWarning("Every player of this match may cheat");
}

}  // namespace debug

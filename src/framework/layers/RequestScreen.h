#pragma once

#include <string_view>
#include <type_traits>

#include "engine/core/Callback.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace framework {

// How a screen is created and, in a ScreenSet, kept. Combine the values with |.
enum ScreenOption : unsigned {
  Hidden = 0,
  Shown = 1,
  Covering = 2,             // A full screen, or a pop-up in front of everything.
  Stays = 4,                // ScreenSet::DeleteAll leaves it for the next controller.
  Separate = 8,             // A new copy is created even if such a screen exists already.
  Blocking = Covering | 16  // A full screen in which the player does not want to be interrupted.
};

void RequestAnyScreen(std::string_view path, unsigned options,
                      engine::Callback<engine::Ref<ZarnBaseDialog>> onReady);

// Creates or reuses one screen that belongs to no ScreenSet. The path starts below "Prefab/Layer/".
// The callback runs later, with none if the screen cannot be created.
template <class Screen>
void RequestScreen(std::string_view path, unsigned options,
                   std::type_identity_t<engine::Callback<engine::Ref<Screen>>> onReady) {
  RequestAnyScreen(path, options,
                   [onReady](engine::Ref<ZarnBaseDialog> screen) { onReady(screen.As<Screen>()); });
}

}  // namespace framework

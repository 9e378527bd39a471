/*
 * Translates screen options into a creation command for ZarnDialogSystem, which must be available
 * by then.
 */
#include "framework/layers/RequestScreen.h"

#include <string>
#include <utility>

#include "framework/core/ZarnFramework.h"
#include "framework/layers/ZarnDialogSystem.h"

namespace framework {

void RequestAnyScreen(std::string_view path, unsigned options,
                      engine::Callback<engine::Ref<ZarnBaseDialog>> onReady) {
  // Shown | Separate is 9, which passes true for showing and false for reuse. Covering and Stays
  // play no part here.
  ZarnFramework::GetSystem<ZarnDialogSystem>()->CommandCreate(
      "Prefab/Layer/" + std::string(path), false, options & Shown, std::move(onReady), nullptr,
      !(options & Separate));
}

}  // namespace framework

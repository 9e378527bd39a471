/*
 * Passes the hall's progress to the loading screen, which is looked up anew at each call.
 */
#include "hall/LoadingReport.h"

#include "engine/core/Time.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/LoadingScreen.h"
#include "framework/layers/VornControllerSystem.h"

namespace hall {
namespace {

framework::LoadingScreen& Screen() {
  return *framework::ZarnFramework::GetSystem<framework::VornControllerSystem>()->LoadingScreen();
}

}  // namespace

void LoadingReport::Log(const char* step) {
  // The log grows by a line per step and is sent whole; the time is unscaled, so game speed does
  // not distort it.
  m_LogText += engine::Format("{0}{1:0.##}\n", step, engine::Time::UnscaledNow());
  Screen().SetText(m_LogText);
}

void LoadingReport::SetFill(float ratio) {
  Screen().SetFill(ratio);
}

}  // namespace hall

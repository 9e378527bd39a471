/*
 * Keeps the log text and the four shares of progress and sends them on to the loading screen, so
 * that what arrives while there is no screen appears with the next call.
 */
#include "battleground/LoadingProgress.h"

#include <algorithm>
#include <numeric>

#include "engine/core/Ref.h"
#include "engine/core/Time.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/LoadingScreen.h"
#include "framework/layers/VornControllerSystem.h"

namespace battleground {
namespace {

engine::Ref<framework::LoadingScreen> Screen() {
  return framework::ZarnFramework::GetSystem<framework::VornControllerSystem>()->LoadingScreen();
}

}  // namespace

void LoadingProgress::Log(std::string_view text) {
  m_LogText += engine::Format("{0}{1:0.00}\n", text, engine::Time::UnscaledNow());
  if (const auto screen = Screen()) screen->SetText(m_LogText);
}

void LoadingProgress::Set(Quarter quarter, float share) {
  m_Shares[quarter] = std::clamp(share, 0.0f, 1.0f);
  const float sum = std::accumulate(m_Shares.begin(), m_Shares.end(), 0.0f);
  // With shares of 1, 0.5, 0 and 0 the sum is 1.5, and the bar is filled to 1.5 / 4 = 0.375.
  if (const auto screen = Screen()) screen->SetFill(sum / float(QuarterCount));
}

}  // namespace battleground

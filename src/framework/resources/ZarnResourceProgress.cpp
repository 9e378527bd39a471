/*
 * Averages the progress of the recorded operations into a fraction for a loading bar, and keeps
 * the name of the last one that is nearly done.
 */
#include "framework/resources/ZarnResourceProgress.h"

#include "framework/resources/ZarnAssetBundleLoadOperation.h"

namespace framework {

void ZarnResourceProgress::Restart(ZarnWatch watch) {
  *this = ZarnResourceProgress();
  m_Watch = watch;
}

void ZarnResourceProgress::Add(std::shared_ptr<ZarnAssetBundleLoadOperation> ended) {
  m_Task.push_back(std::move(ended));
}

void ZarnResourceProgress::Update() {
  constexpr float Enough = 0.9f;
  float sum = 0;
  for (const auto& operation : m_Task) {
    const float progress = operation->GetProgress();
    // Progress from 0.9 on counts as complete: 0.95 and 0.4 give (1 + 0.4) / 2 = 0.7.
    sum += progress >= Enough ? 1.0f : progress;
    if (progress >= Enough) m_Notice = operation->Name();
  }
  m_Percent = m_Task.empty() ? 0 : sum / float(m_Task.size());
}

}  // namespace framework

/*
 * Picks a clip by aspect ratio at the start, then watches the frames and jumps back whenever the
 * end of the loop is reached. It listens only while it is enabled.
 */
#include "framework/behaviours/VideoPlayerLooper.h"

#include <algorithm>

#include "engine/device/Window.h"
#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_RECORD(VideoPlayerLooper::VideoClipAspectRatio);
REGISTER_CLASS(VideoPlayerLooper, "Zarn.Vorn.Ui.VideoPlayerLooper");

namespace {

float ScreenAspect(const engine::VideoPlayer& player) {
  if (player.TargetCamera) return player.TargetCamera->Aspect();
  // Returns the landscape aspect ratio even while the phone is held upright.
  const engine::Vector2 size = engine::Window::Current().Size();
  // A window of 1080 x 2400 gives 2400 / 1080, about 2.22. An empty window counts as square.
  const float shorter = std::min(size.x, size.y);
  return shorter > 0 ? std::max(size.x, size.y) / shorter : 1;
}

}  // namespace

void VideoPlayerLooper::OnStart() {
  m_Player->SetFrame(m_StartFrame);
  const float aspect = ScreenAspect(*m_Player);
  for (const VideoClipAspectRatio& choice : m_VideoClipAspectRatioArray) {
    // With minimums of 0, 1.5 and 2.1, an aspect of 2 selects the second clip. Without a match,
    // the player keeps its clip.
    if (aspect > choice.MinAspectRatio) m_Player->Clip = choice.Clip;
  }
}

void VideoPlayerLooper::OnEnable() {
  m_Player->FrameReady.Add(this, &VideoPlayerLooper::OnFrameReady);
}

void VideoPlayerLooper::OnDisable() {
  if (m_Player) m_Player->FrameReady.RemoveAll(this);
}

void VideoPlayerLooper::OnFrameReady(int64_t frame) {
  if (frame >= m_LoopEndFrame) m_Player->SetFrame(m_LoopStartFrame);
}

}  // namespace framework

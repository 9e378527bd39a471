#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/VideoPlayer.h"
#include "engine/reflect/Fields.h"

namespace framework {

// Plays a video's intro once and then loops the rest. The screen's aspect ratio selects the video.
class VideoPlayerLooper : public engine::Component {
 public:
  struct VideoClipAspectRatio {
    float MinAspectRatio = 0;
    engine::Shared<engine::VideoClip> Clip;
    FIELDS(MinAspectRatio, Clip)
  };
  engine::Ref<engine::VideoPlayer> m_Player;
  int32_t m_StartFrame = 0;
  int32_t m_LoopStartFrame = 0;
  int32_t m_LoopEndFrame = 0;
  // The last entry that fits the screen is played.
  std::vector<VideoClipAspectRatio> m_VideoClipAspectRatioArray;
  FIELDS(m_Player, m_StartFrame, m_LoopStartFrame, m_LoopEndFrame, m_VideoClipAspectRatioArray)

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnFrameReady(int64_t frame);
};

}  // namespace framework

#pragma once

#include "engine/core/Event.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"

namespace engine {

// A video, stored as a folder of pictures that are shown in the order of their names.
class VideoClip : public Asset {
 public:
  std::string Folder;
  float FrameRate = 24;

  // Loads the pictures on the first call.
  const std::vector<Shared<Texture>>& Frames();

  FIELDS(Folder, FrameRate)

 private:
  std::vector<Shared<Texture>> m_Frames;
  bool m_IsLoaded = false;
};

// Plays a video behind everything that a camera shows. It stops at the last frame.
class VideoPlayer : public Renderer {
 public:
  Shared<VideoClip> Clip;
  Ref<Camera> TargetCamera;  // none: the main camera
  Event<int64_t> FrameReady;

  int64_t Frame() const { return m_Frame; }
  // Continues from this frame.
  void SetFrame(int64_t frame);
  // The present picture, to show it elsewhere. None without a video.
  Shared<Texture> Picture() const;

  Bounds WorldBounds() const override;
  void Draw(DrawList& list) const override;
  void OnUpdate() override;

  FIELDS(BASE(Renderer), Clip, TargetCamera)

 private:
  int64_t m_Frame = 0;
  bool m_IsReady = false;  // FrameReady was raised for the present frame
  float m_Rest = 0;        // time of the present frame that has passed, as a share of the frame
};

}  // namespace engine

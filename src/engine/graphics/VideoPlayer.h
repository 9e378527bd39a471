#pragma once

#include "engine/core/Event.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"

namespace engine {

// A film as a folder of pictures, shown in order of name.
class VideoClip : public Asset {
 public:
  std::string Folder;
  float FrameRate = 24;

  // At any time; loads them at the first call.
  const std::vector<Shared<Texture>>& Frames();

  FIELDS(Folder, FrameRate)

 private:
  std::vector<Shared<Texture>> m_Frames;
  bool m_IsLoaded = false;
};

// Plays a film behind everything that a camera sees. It stays on the last frame.
class VideoPlayer : public Renderer {
 public:
  Shared<VideoClip> Clip;
  Ref<Camera> TargetCamera;  // none: the main camera
  Event<int64_t> FrameReady;

  int64_t Frame() const { return m_Frame; }
  // Goes on from there.
  void SetFrame(int64_t frame);
  // For whoever shows it elsewhere; none without a film.
  Shared<Texture> Picture() const;

  Bounds WorldBounds() const override;
  void Draw(DrawList& list) const override;
  void OnUpdate() override;

  FIELDS(BASE(Renderer), Clip, TargetCamera)

 private:
  int64_t m_Frame = 0;
  bool m_IsReady = false;  // the present frame has been reported
  float m_Rest = 0;        // part of a frame
};

}  // namespace engine

/*
 * Plays a folder of pictures as a video on a quad near a camera's far plane. OnUpdate advances the
 * frame by the elapsed time and raises FrameReady, while Draw shows whatever Picture returns.
 */
#include "engine/graphics/VideoPlayer.h"

#include <algorithm>

#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/graphics/DrawList.h"
#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::VideoClip, "Engine.VideoClip");
REGISTER_CLASS(engine::VideoPlayer, "Engine.VideoPlayer");

namespace engine {

const std::vector<Shared<Texture>>& VideoClip::Frames() {
  // The flag, not an empty list, ends the loading, so an empty folder isn't searched again.
  if (!m_IsLoaded) m_Frames = Assets::Current().LoadAll<Texture>(Folder);
  m_IsLoaded = true;
  return m_Frames;
}

void VideoPlayer::SetFrame(int64_t frame) {
  m_Frame = std::max<int64_t>(frame, 0);
  // Makes the next OnUpdate raise FrameReady without advancing.
  m_IsReady = false;
  m_Rest = 0;
}

void VideoPlayer::OnUpdate() {
  const int64_t count = Clip ? int64_t(Clip->Frames().size()) : 0;
  if (count == 0) return;
  if (m_IsReady) {
    m_Rest += Time::Delta() * Clip->FrameRate;
    // 0.1 seconds at 24 pictures per second are 2.4 steps: two frames on, 0.4 kept. FrameReady is
    // raised only for the frame reached.
    const int64_t steps = int64_t(m_Rest);
    m_Rest -= float(steps);
    if (steps == 0 || m_Frame >= count - 1) return;
    m_Frame = std::min(m_Frame + steps, count - 1);
  }
  // Set before the event, so that a handler's SetFrame isn't undone.
  m_IsReady = true;
  FrameReady(m_Frame);
}

Shared<Texture> VideoPlayer::Picture() const {
  if (!Clip || Clip->Frames().empty()) return {};
  return Clip->Frames()[std::min(std::size_t(m_Frame), Clip->Frames().size() - 1)];
}

Bounds VideoPlayer::WorldBounds() const {
  // Large enough for every view. Draw checks the camera.
  return {Vector3::Zero, Vector3::One * 1e9f};
}

void VideoPlayer::Draw(DrawList& list) const {
  const Ref<Camera> camera = TargetCamera ? TargetCamera : Camera::Main();
  const Shared<Texture> picture = Picture();
  if (!picture || !camera || &list.View().Source != camera.Get()) return;
  // Slightly nearer than the far plane, so it isn't clipped.
  const float distance = camera->FarPlane * 0.99f;
  const auto corner = [&](float x, float y) -> FlatVertex {
    return {camera->ViewportToWorld({x, y, distance}), {x, y}};
  };
  list.AddQuad({corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0)});
  list.EndQuads(*this, corner(0.5f, 0.5f).Position, picture.Get());
}

}  // namespace engine

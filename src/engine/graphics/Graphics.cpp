/*
 * Draws a frame in three steps of the application: Begin decides whether it is shown, Draw lets
 * the cameras and then the interface paint it, and Show brings it to the window. AddCanvas
 * collects the canvases for the next Draw, which empties the list. Cameras with a target texture
 * run first; the others draw straight to the frame where they can, or else to Scene, which is then
 * copied or stretched into the frame. IsFrameInWindow tells the later steps where the picture
 * lies.
 */
#include "engine/graphics/Graphics.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <optional>
#include <span>
#include <string_view>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/device/Window.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/CanvasDrawer.h"
#include "engine/graphics/ImageFilter.h"
#include "engine/graphics/OverlayDrawer.h"
#include "engine/graphics/PictureFile.h"
#include "engine/graphics/PostProcess.h"
#include "engine/graphics/PostProcessor.h"
#include "engine/graphics/SceneTarget.h"
#include "engine/graphics/SeenScene.h"
#include "engine/graphics/TextureOnDevice.h"
#include "engine/graphics/WorldDrawer.h"
#include "engine/ui/Look.h"

namespace engine {
namespace {

void Clear(const Camera& camera) {
  GLbitfield parts = GL_DEPTH_BUFFER_BIT;
  if (camera.Background == CameraBackground::Nothing) return;
  if (camera.Background != CameraBackground::DepthOnly) parts |= GL_COLOR_BUFFER_BIT;
  const Color& color = camera.BackgroundColor;
  glClearColor(color.r, color.g, color.b, color.a);
  glClear(parts);
}

// Sets the nearest depth in an area that the interface will hide. What cameras see there then costs
// next to nothing.
void Cover(const Rect& area) {
  if (area.width <= 0) return;
  glEnable(GL_SCISSOR_TEST);
  glScissor(GLint(area.x), GLint(area.y), GLsizei(area.width), GLsizei(area.height));
  // glClear obeys the scissor box, so depth 0 lands only in the area. The clear depth and the
  // scissor test outlast this call and must be reset, or the next Clear would fill with 0.
  glClearDepthf(0);
  glClear(GL_DEPTH_BUFFER_BIT);
  glClearDepthf(1);
  glDisable(GL_SCISSOR_TEST);
}

bool IsPostProcessing(const Component* component) {
  return Graphics::Current().IsHighQuality && dynamic_cast<const PostProcessLayer*>(component);
}

// Asks the same as Device::Filter does before it runs a component. The two must agree, since
// cameras draw directly to the frame only if this finds no filter.
bool HasFilter(const Camera* camera) {
  return std::ranges::any_of(camera->GetObject().Components(), [](const Component* component) {
    return component->IsActiveAndEnabled() &&
           (IsPostProcessing(component) || dynamic_cast<const ImageFilter*>(component));
  });
}

// Seconds. A loading screen that does not move for longer seems to have stopped.
constexpr double LongestPause = 0.1;

bool SeesNothing(const Camera* camera) {
  return camera->CullingMask == 0 && camera->Background != CameraBackground::Sky &&
         !HasFilter(camera);
}

}  // namespace

struct Graphics::Device {
  CanvasDrawer Canvases;
  WorldDrawer World{Canvases};
  OverlayDrawer Overlays{Canvases};
  // Identifies the background of the interface; none if it changes.
  std::optional<uint64_t> Background;
  SceneTarget Scene;
  Shared<Texture> Frame;
  bool IsFrameInWindow = false;  // instead of in Frame
  bool IsSoftware = false;
  std::vector<Camera*> Cameras;

  std::unique_ptr<PostProcessor> Effects;

  void Draw(const Camera& camera, const std::vector<const CanvasPicture*>& canvases,
            std::span<const Rect> openings, const Rect& covered = {});
  void Filter(const Camera& camera);
};

// The order matters: Clear would wipe out the depth that Cover sets, and the filters need the
// finished picture.
void Graphics::Device::Draw(const Camera& camera, const std::vector<const CanvasPicture*>& canvases,
                            std::span<const Rect> openings, const Rect& covered) {
  Clear(camera);
  Cover(covered);
  World.Draw(camera, canvases, openings);
  Filter(camera);
}

// Runs the image filters on the camera's object.
void Graphics::Device::Filter(const Camera& camera) {
  const Vector2 size = Scene.Size();
  Shared<Texture> picture;
  // Passes the picture from filter to filter. The first call copies the scene; each call then
  // writes to a target that becomes the next source. While picture is held, TemporaryPicture
  // cannot hand it out again, so source and target differ. If Guard returns false, the old picture
  // stays and that filter has no effect.
  const auto apply = [&](auto change) {
    if (!picture) {
      picture = TemporaryPicture(int(size.x), int(size.y));
      Scene.CopyTo(DrawInto(*picture));
    }
    const Shared<Texture> target = TemporaryPicture(int(size.x), int(size.y));
    if (Guard([&] { change(*picture, *target); })) picture = target;
  };
  for (Component* component : camera.GetObject().Components()) {
    if (!component->IsActiveAndEnabled()) continue;
    if (IsPostProcessing(component)) {
      if (!Effects) Effects = std::make_unique<PostProcessor>();
      apply([&](const Texture& source, const Texture& target) {
        Effects->Apply(camera, Scene, source, target);
      });
    } else if (auto* filter = dynamic_cast<ImageFilter*>(component)) {
      apply(
          [&](const Texture& source, const Texture& target) { filter->OnPicture(source, target); });
    }
  }
  if (!picture) return;
  // Selects the frame buffer for the next camera again.
  Scene.Resume();
  FillWith(*picture);
}

Graphics& Graphics::Current() {
  return Local<Graphics>();
}

// If BeginDrawing fails, m_Device stays empty and no step is added, so Draw and Show may use the
// device unchecked.
Graphics::Graphics() {
  if (!Window::Current().BeginDrawing()) return;
  m_Device = std::make_unique<Device>();
  m_Device->IsSoftware = IsSoftware();
  Application::Current().AddStep(Phase::Arrivals, [this] { Begin(); });
  Application::Current().AddStep(Phase::Draw, [this] { Draw(); });
  Application::Current().AddStep(Phase::EndOfFrame, [this] { Show(); });
}

// Defined here because unique_ptr needs the complete Device to delete it.
Graphics::~Graphics() = default;

bool Graphics::IsSoftware() const {
  if (!Window::Current().BeginDrawing()) return false;
  const std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "SwiftShader", "Software"},
                             [&](const char* part) { return name.find(part) != name.npos; });
}

void Graphics::AddCanvas(const CanvasPicture& picture, uint64_t look) {
  if (!m_Device) return;
  m_Device->Canvases.Expect(picture, look);
  const auto isBelow = [](const CanvasPicture* a, const CanvasPicture* b) {
    return a->SortingOrder < b->SortingOrder;
  };
  // upper_bound puts a canvas after those of the same order: with orders 0 and 5 in the list,
  // another 0 goes between them. Only the address is kept, so the picture must live until Draw has
  // emptied the list.
  m_Canvases.insert(std::upper_bound(m_Canvases.begin(), m_Canvases.end(), &picture, isBelow),
                    &picture);
}

void Graphics::Begin() {
  // The time since the last frame is what drawing that one has cost.
  const double cost = std::min(double(Time::UnscaledDelta()), LongestPause);
  // m_IsShowing still belongs to the previous frame here. If that one took 0.04 s, no frame is
  // drawn for the next 0.04 s while loading; if it took 0.3 s, the pause is cut to 0.1 s.
  if (m_IsShowing) m_PauseEnd = Time::UnscaledNow() + cost;
  const bool isDue = !IsLoading || Time::UnscaledNow() >= m_PauseEnd;
  m_IsShowing = IsDrawing && isDue && !Window::Current().IsHidden();
}

void Graphics::Draw() {
  // The list is emptied for skipped frames too, or canvases would pile up and pointers to deleted
  // ones could remain.
  if (!m_IsShowing) return m_Canvases.clear();
  Window& window = Window::Current();
  window.BeginDrawing();
  DeviceHandle::FreeDropped();
  Shared<Texture>& frame = m_Device->Frame;
  if (!frame || frame->Width() != window.Width() || frame->Height() != window.Height()) {
    frame = New<Texture>(window.Width(), window.Height());
  }
  // Take comes before the cameras, because DrawCameras asks for the openings and the covered area.
  // DrawOverlays comes after them, because it needs the Background that they set.
  m_Device->Overlays.Take(m_Canvases, window.Size());
  DrawCameras();
  DrawOverlays();
  m_Device->Canvases.ForgetHidden();
  m_Canvases.clear();
}

void Graphics::DrawCameras() {
  std::vector<Camera*>& cameras = m_Device->Cameras;
  cameras = SeenScene::Current().Cameras();
  // Cameras with a target texture come first, because the others may show that texture.
  std::sort(cameras.begin(), cameras.end(), [](const Camera* a, const Camera* b) {
    return std::pair(!a->Target, a->Depth) < std::pair(!b->Target, b->Depth);
  });
  const auto onScreen =
      std::find_if(cameras.begin(), cameras.end(), [](const Camera* c) { return !c->Target; });
  std::for_each(cameras.begin(), onScreen, [this](const Camera* camera) { DrawCamera(*camera); });

  const Texture& frame = *m_Device->Frame;
  const auto end = cameras.end();
  std::span<const Rect> openings = m_Device->Overlays.Openings();
  // Without a camera for the screen, all_of is true for the empty range. The next line then does
  // not read onScreen, which would be the end of the list.
  const bool isEmpty = openings.empty() || std::all_of(onScreen, end, &SeesNothing);
  // The first camera for the screen sets the scale for all of them: 0.5 turns a frame of 1280 x
  // 720 into a scene of 640 x 360.
  const float share = isEmpty ? 1 : Clamp((*onScreen)->Resolution, 0.1f, 1.0f);
  const bool isUnfiltered = share == 1 && std::none_of(onScreen, end, &HasFilter);
  // Copying the whole screen is slow, so cameras draw directly to the frame if possible.
  const bool isDirect = isEmpty || (!IsHighQuality && isUnfiltered);
  const int width = int(RoundHalfEven(frame.Width() * share));
  const int height = int(RoundHalfEven(frame.Height() * share));
  m_Device->IsFrameInWindow = isDirect && !KeepsFrames;
  if (isEmpty || m_Device->IsFrameInWindow) {
    SelectFrame();
  } else if (isDirect) {
    m_Device->Scene.BeginIn(frame);
  } else {
    m_Device->Scene.Begin(width, height, IsHighQuality);
  }
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  // Each opening repeats all draw calls. This only pays off if the processor draws. Otherwise, the
  // hidden part is covered, unless filters would mix it into the others.
  const Rect all{0, 0, float(width), float(height)};
  Rect covered;
  if (!isDirect || !m_Device->IsSoftware) {
    openings = {&all, 1};
    if (isUnfiltered) covered = m_Device->Overlays.Covered();
  }
  Look background;
  std::for_each(onScreen, end, [&](const Camera* camera) {
    isEmpty ? Clear(*camera) : m_Device->Draw(*camera, m_Canvases, openings, covered);
    background.Add(camera->Background).Add(camera->BackgroundColor);
  });
  // The cleared colours identify the background only if nothing else was drawn on them.
  m_Device->Background = isEmpty ? std::optional(background.Value()) : std::nullopt;
  if (isDirect) return;
  if (share == 1) return m_Device->Scene.CopyTo(DrawInto(frame));
  const Shared<Texture> small = TemporaryPicture(width, height);
  m_Device->Scene.CopyTo(DrawInto(*small));
  CopyPicture(*small, frame);
}

// Also works between frames. It then passes on just the canvases added so far, because Draw
// empties the list.
void Graphics::DrawCamera(const Camera& camera) {
  if (!m_Device || !camera.Target) return;
  Window::Current().BeginDrawing();
  DeviceHandle::FreeDropped();  // while the window is hidden, there are no frames that do this
  const uint32_t target = DrawInto(*camera.Target);
  m_Device->Scene.Begin(camera.Target->Width(), camera.Target->Height(), IsHighQuality);
  const Rect all{{}, m_Device->Scene.Size()};
  m_Device->Draw(camera, m_Canvases, {&all, 1});
  m_Device->Scene.CopyTo(target);
}

// Frame buffer 0 is the window. Draw gives Frame the size of the window, so one viewport suits
// both.
void Graphics::SelectFrame() {
  const Texture& frame = *m_Device->Frame;
  glBindFramebuffer(GL_FRAMEBUFFER, m_Device->IsFrameInWindow ? 0 : DrawInto(frame));
  glViewport(0, 0, frame.Width(), frame.Height());
}

void Graphics::DrawOverlays() {
  SelectFrame();
  m_Device->Overlays.Draw(m_Device->Background);
}

void Graphics::Show() {
  Window& window = Window::Current();
  // A skipped frame presents nothing, so the window keeps the last picture.
  if (!m_Device->Frame || !m_IsShowing) return;
  window.BeginDrawing();
  if (m_Device->IsFrameInWindow) return window.Present();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, DrawInto(*m_Device->Frame));
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBlitFramebuffer(0, 0, m_Device->Frame->Width(), m_Device->Frame->Height(), 0, 0, window.Width(),
                    window.Height(), GL_COLOR_BUFFER_BIT, GL_NEAREST);
  window.Present();
}

// Reads from wherever the last frame was drawn, the window or Frame, and stores the pixels in
// Frame before it is cloned. Empty until the first frame is drawn.
Shared<Texture> Graphics::ReadFrame() {
  if (!m_Device || !m_Device->Frame) return {};
  Window::Current().BeginDrawing();
  SelectFrame();
  ReadSelected(*m_Device->Frame);
  return m_Device->Frame.Clone();
}

void Graphics::ReadTexture(Texture& texture) {
  if (!m_Device || texture.Pixels().empty()) return;
  Window::Current().BeginDrawing();
  DrawInto(texture);
  ReadSelected(texture);
}

bool SaveFrame(const std::string& file) {
  const Shared<Texture> frame = Graphics::Current().ReadFrame();
  return frame && SavePng(*frame, file);
}

void CanvasPicture::Clear() {
  Vertices.clear();
  Indices.clear();
  Batches.clear();
}

void DrawCanvas(const CanvasPicture& picture) {
  Graphics::Current().AddCanvas(picture);
}

}  // namespace engine

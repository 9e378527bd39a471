#include "engine/graphics/Graphics.h"

#include <GLES3/gl3.h>

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/device/Window.h"
#include "engine/graphics/CanvasDrawer.h"
#include "engine/graphics/PictureFile.h"
#include "engine/graphics/RenderTarget.h"

namespace engine {

struct Graphics::Device {
  CanvasDrawer Canvases;
  RenderTarget Frame;
};

Graphics& Graphics::Current() {
  return Local<Graphics>();
}

Graphics::Graphics() {
  if (!Window::Current().BeginDrawing()) return;
  m_Device = std::make_unique<Device>();
  Application::Current().AddStep(Phase::Draw, [this] { Draw(); });
  Application::Current().AddStep(Phase::EndOfFrame, [this] { Show(); });
}

Graphics::~Graphics() = default;

void Graphics::AddCanvas(const CanvasPicture& picture) {
  if (!m_Device) return;
  const auto isBelow = [](const CanvasPicture* a, const CanvasPicture* b) {
    return a->SortingOrder < b->SortingOrder;
  };
  m_Canvases.insert(std::upper_bound(m_Canvases.begin(), m_Canvases.end(), &picture, isBelow),
                    &picture);
}

void Graphics::Draw() {
  Window& window = Window::Current();
  window.BeginDrawing();
  DeviceHandle::FreeDropped();
  m_Device->Frame.Begin(window.Width(), window.Height());
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);

  for (const CanvasPicture* canvas : m_Canvases) {
    const Vector2 half = canvas->Size * 0.5f;
    if (canvas->IsInWorld || half.x <= 0 || half.y <= 0) continue;
    m_Device->Canvases.Draw(*canvas,
                            Matrix4::Orthographic(-half.x, half.x, -half.y, half.y, -1, 1));
  }
  m_Canvases.clear();
}

void Graphics::Show() {
  Window& window = Window::Current();
  window.BeginDrawing();
  m_Device->Frame.Show(window.Width(), window.Height());
  window.Present();
}

Shared<Texture> Graphics::ReadFrame() {
  if (!m_Device || m_Device->Frame.Width() == 0) return {};
  Window::Current().BeginDrawing();
  Shared<Texture> picture = New<Texture>(m_Device->Frame.Width(), m_Device->Frame.Height());
  m_Device->Frame.Read(*picture);
  return picture;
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

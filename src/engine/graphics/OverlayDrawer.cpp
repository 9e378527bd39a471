/*
 * Draws the canvases on the screen and saves work on what is hidden or unchanged. Take lists the
 * visible batches as parts and finds the openings around the largest opaque area. Draw computes a
 * value for the look of each part, compares these with the last frame, and keeps a copy of the
 * lowest parts once they have been steady. Take must come before Draw, and the canvases must stay
 * unchanged in between, as the parts point into them.
 */
#include "engine/graphics/OverlayDrawer.h"

#include <GLES3/gl3.h>

#include <algorithm>

#include "engine/graphics/OpaqueArea.h"
#include "engine/graphics/TextureOnDevice.h"
#include "engine/ui/Look.h"

namespace engine {
namespace {

constexpr int SteadyFrames = 20;  // until a part counts as unchanging

template <class T>
std::string_view Bytes(const T* first, std::size_t count) {
  return {reinterpret_cast<const char*>(first), count * sizeof(T)};
}

}  // namespace

void OverlayDrawer::Take(const std::vector<const CanvasPicture*>& canvases, Vector2 screen) {
  m_Screen = screen;
  m_Parts.clear();
  m_Covered = {};
  for (const CanvasPicture* canvas : canvases) {
    if (canvas->IsInWorld || canvas->Size.x <= 0 || canvas->Size.y <= 0) continue;
    for (const CanvasBatch& batch : canvas->Batches) {
      const Rect area = PixelsIn(FindOpaqueArea(*canvas, batch), *canvas, screen);
      // The covering batch itself is added below, so it stays.
      if (area.Size() == screen) m_Parts.clear();  // everything below is hidden
      if (area.width * area.height > m_Covered.width * m_Covered.height) m_Covered = area;
      m_Parts.push_back({canvas, &batch});
    }
  }
  FindOpenings();
}

void OverlayDrawer::FindOpenings() {
  const Vector2 low = m_Covered.Min(), high = m_Covered.Max();
  // The strips at the sides have the full height and the other two only the width of the area, so
  // they do not overlap. If nothing is covered, the second is the whole screen and the others are
  // empty.
  m_Openings = {{0, 0, low.x, m_Screen.y},
                {high.x, 0, m_Screen.x - high.x, m_Screen.y},
                {low.x, 0, m_Covered.width, low.y},
                {low.x, high.y, m_Covered.width, m_Screen.y - high.y}};
  std::erase_if(m_Openings, [](const Rect& part) { return part.width <= 0 || part.height <= 0; });
}

void OverlayDrawer::Draw(std::optional<uint64_t> background) {
  // With no openings the background cannot be seen, so a constant stands for it and its changes do
  // not discard the copy.
  if (m_Openings.empty()) background = 0;
  if (!background) {
    Forget();
    return Draw(0, m_Parts.size());
  }
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &m_Place);
  TakeLooks(*background);
  std::size_t first = 0;
  if (m_Kept) {
    Copy(int(DrawInto(*m_Kept)), m_Place);
    // The first look belongs to the background, so the copy contains one part fewer than there are
    // looks.
    first = m_KeptLooks.size() - 1;
  }
  const std::size_t steady = CountSteady();
  // A new copy must contain more parts than the present one. It is taken before the changing parts
  // are drawn, or it would include them.
  if (steady > first && IsWorthKeeping(steady)) {
    Draw(first, steady);
    Keep(steady);
    first = steady;
  }
  Draw(first, m_Parts.size());
}

// Copies between two frame buffers of the screen's size.
void OverlayDrawer::Copy(int from, int to) const {
  const GLint width = GLint(m_Screen.x), height = GLint(m_Screen.y);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, GLuint(from));
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, GLuint(to));
  glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  // Drawing continues in the original frame buffer, whichever way was copied.
  glBindFramebuffer(GL_FRAMEBUFFER, GLuint(m_Place));
}

void OverlayDrawer::TakeLooks(uint64_t background) {
  m_LastLooks.swap(m_Looks);
  m_Looks = {Look().Add(background).Add(m_Screen).Value()};
  for (const Part& part : m_Parts) m_Looks.push_back(LookOf(part));
  // The copy is valid only if its looks are the beginning of the present ones. The sizes are
  // compared first, because std::equal reads as many present looks as there are kept ones.
  const bool isValid = m_KeptLooks.size() <= m_Looks.size() &&
                       std::equal(m_KeptLooks.begin(), m_KeptLooks.end(), m_Looks.begin());
  if (!isValid) Forget();
}

uint64_t OverlayDrawer::LookOf(const Part& part) {
  const CanvasPicture& canvas = *part.Canvas;
  const CanvasBatch& batch = *part.Batch;
  Look look;
  look.Add(canvas.Size).Add(batch.IsAdditive).Add(batch.IsClipped).Add(batch.Clip);
  look.Add(batch.MaskArea);
  for (const Texture* picture : {batch.Picture.Get(), batch.Mask.Get()}) {
    look.Add(static_cast<const void*>(picture));
    if (picture == nullptr) continue;
    look.Add(picture->Version());
    // A texture that is drawn on the device changes without a new version, so it always counts as
    // changed.
    if (picture->OnDevice.Get().Frame) look.Add(++m_Changes);
  }
  if (batch.IndexCount == 0) return look.Value();
  const uint32_t* indices = &canvas.Indices[batch.FirstIndex];
  const auto [low, high] = std::minmax_element(indices, indices + batch.IndexCount);
  look.Add(Bytes(indices, batch.IndexCount));
  // Covers the vertices from the lowest to the highest index used: for 8 9 10 8 10 11 these are
  // the 4 from 8 to 11.
  return look.Add(Bytes(&canvas.Vertices[*low], *high - *low + 1)).Value();
}

// Returns how many parts have been unchanged for some time. 0 if that is not known yet.
std::size_t OverlayDrawer::CountSteady() {
  const auto same = std::ranges::mismatch(m_Looks, m_LastLooks).in1 - m_Looks.begin();
  // The background is not a part, hence the 1. The smallest number of the period counts: 5, 3 and
  // 5 steady parts give 3.
  m_Steady = std::min(m_Steady, same > 0 ? std::size_t(same) - 1 : 0);
  if (++m_Frames < SteadyFrames) return 0;
  m_Frames = 0;
  return std::exchange(m_Steady, SIZE_MAX);
}

// A copy costs as much as drawing a few layers that fill the screen.
bool OverlayDrawer::IsWorthKeeping(std::size_t count) const {
  float screens = 0;
  for (std::size_t i = 0; i < count; ++i) {
    const auto& [canvas, batch] = m_Parts[i];
    const auto place = [&](uint32_t i) { return canvas->Vertices[canvas->Indices[i]].Position; };
    float area = 0;
    for (uint32_t corner = batch->FirstIndex; corner < batch->FirstIndex + batch->IndexCount;) {
      area += TriangleArea(place(corner), place(corner + 1), place(corner + 2));
      corner += 3;
    }
    screens += area / (canvas->Size.x * canvas->Size.y);
  }
  // Overlapping layers add up: 0.6 and 0.5 of the canvas give 1.1, which is enough.
  return screens >= 1;
}

void OverlayDrawer::Keep(std::size_t count) {
  // A texture that is still there has the right size, because the screen is part of the first look
  // and a change of it discards the copy.
  if (!m_Kept) m_Kept = New<Texture>(int(m_Screen.x), int(m_Screen.y));
  Copy(m_Place, int(DrawInto(*m_Kept)));
  m_KeptLooks.assign(m_Looks.begin(), m_Looks.begin() + std::ptrdiff_t(count) + 1);
  m_KeptPictures.clear();
  for (std::size_t i = 0; i < count; ++i) {
    const CanvasBatch& batch = *m_Parts[i].Batch;
    // Looks contain the addresses of pictures. Holding the pictures prevents a new one at the same
    // address from passing for the old one.
    m_KeptPictures.insert(m_KeptPictures.end(), {batch.Picture, batch.Mask});
  }
}

void OverlayDrawer::Forget() {
  m_Kept = nullptr;
  m_KeptLooks.clear();
  m_KeptPictures.clear();
}

void OverlayDrawer::Draw(std::size_t first, std::size_t end) {
  while (first < end) {
    const CanvasPicture& canvas = *m_Parts[first].Canvas;
    std::size_t next = first + 1;
    while (next < end && m_Parts[next].Canvas == &canvas) ++next;
    const Vector2 half = canvas.Size * 0.5f;
    // Parts of one canvas are drawn together as a range that starts at the first batch. This needs
    // them to be without gaps, which holds because Take adds batches in order and only removes all
    // earlier parts at once.
    m_Canvases.Draw(canvas, {m_Parts[first].Batch, next - first},
                    Matrix4::Orthographic(-half.x, half.x, -half.y, half.y, -1, 1));
    first = next;
  }
}

}  // namespace engine

/*
 * Runs the OnGui hooks once per Layout step and turns their calls into one picture on top of the
 * screen. Controls add to m_Mesh in coordinates whose y points up, and Flush moves that mesh into
 * m_Picture, clipped to the innermost entry of m_Areas. That is why each change of the area stack
 * is preceded by a Flush. Input is read once before the hooks, so the controls of a frame see the
 * same pointer.
 */
#include "engine/ui/Gui.h"

#include <climits>

#include "engine/core/Application.h"
#include "engine/core/ObjectWorld.h"
#include "engine/device/Window.h"
#include "engine/input/Input.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/TextPainter.h"
#include "engine/ui/Theme.h"

namespace engine {
namespace {

constexpr float FontSize = 16;
constexpr float RowHeight = 26;
constexpr float Gap = 4;
constexpr float TitleHeight = 24;
constexpr Color Glass{0.08f, 0.1f, 0.18f, 0.88f};
constexpr Color Raised{0.25f, 0.32f, 0.52f, 0.95f};
constexpr Color Touched{0.36f, 0.46f, 0.72f, 0.95f};

}  // namespace

// The step keeps a pointer to this object, so the object must stay at its address for as long as
// the step can run.
Gui::Gui() {
  Application::Current().AddStep(Phase::Layout, [this] { Draw(); });
}

Gui& Gui::Current() {
  return Local<Gui>();
}

void Gui::Draw() {
  const Vector2 screen = Window::Current().Size();
  m_Picture.Clear();
  m_Picture.Size = screen;
  m_Picture.SortingOrder = INT_MAX;
  m_Hint.clear();
  ReadPointer();
  // The lowest area is the whole screen. It stays on the stack during the hooks, so m_Areas.back()
  // is valid outside of windows too.
  m_Areas.assign(1, {{{}, screen}, {{}, screen}});
  ObjectWorld::Current().RunGuiHooks();
  // After an exception, windows may not have been closed.
  while (m_Areas.size() > 1) EndWindow();
  if (!m_Hint.empty()) {
    const Rect place{m_Pointer.x + 12, m_Pointer.y - RowHeight, 400, RowHeight};
    Write(place, m_Hint, Color::Yellow, Alignment::Left);
  }
  Flush();
  if (!m_Picture.Indices.empty()) DrawCanvas(m_Picture);
}

// Derives presses and releases by comparing with the state of the previous frame, so it must run
// exactly once per frame. The y axis is flipped: in a window 600 high, an input y of 590 becomes
// 10.
void Gui::ReadPointer() {
  const Input& input = Input::Current();
  const Vector2 pointer =
      input.Touches().empty() ? input.PointerPosition() : input.Touches().front().Position;
  const Vector2 before = m_Pointer;
  m_Pointer = {pointer.x, Window::Current().Size().y - pointer.y};
  const bool isDown = !input.Touches().empty() && !HasEnded(input.Touches().front().Phase);
  m_WentDown = isDown && !m_IsDown;
  m_WentUp = !isDown && m_IsDown;
  m_IsDown = isDown;
  // In the frame of the press there is no movement. A finger may land far from the last position,
  // and the jump would drag a window or scroll a list.
  m_Moved = isDown && !m_WentDown ? m_Pointer - before : Vector2();
  if (m_WentDown) m_PressedAt = m_Pointer;
  if (!isDown) m_DraggedWindow = 0;
}

void Gui::BeginWindow(int id, Rect& place, std::string_view title) {
  const Rect bar{place.x, place.y, place.width, TitleHeight};
  // If windows overlap, the one begun last takes the drag, and it is also the one drawn on top. An
  // earlier window cannot move in the same frame, because m_Moved is zero then. The id 0 stands
  // for no window, so a window with that id stays in place.
  if (m_WentDown && IsOver(bar)) m_DraggedWindow = id;
  if (m_DraggedWindow == id && id != 0) {
    place.x += m_Moved.x;
    place.y += m_Moved.y;
  }
  Fill(place, Glass);
  Write({place.x, place.y, place.width, TitleHeight}, title, Color::White, Alignment::Center);
  // The background and title reach beyond the inside, so they must be flushed before the smaller
  // clip applies.
  Flush();
  const Rect inside{place.x + Gap, place.y + TitleHeight, place.width - Gap * 2,
                    place.height - TitleHeight - Gap};
  m_Areas.push_back({inside, Intersect(m_Areas.back().Clip, inside)});
}

// Also closes lists that an exception has left open. It does not touch their Scroll pointer, whose
// target may be gone by then.
void Gui::EndWindow() {
  Flush();
  m_Areas.pop_back();
}

void Gui::BeginList(Vector2& scroll, float height) {
  const Area& outer = m_Areas.back();
  // Leaves room for one more row below the list: with 400 pixels inside and 30 used, the list gets
  // 336, and the next row starts at 370 and ends at 396.
  if (height <= 0) height = outer.Place.height - outer.Next - RowHeight - Gap * 2;
  const Rect place = TakeRow(height);
  Flush();
  if (IsOver(place)) {
    scroll.y -= m_Moved.y;
    scroll.y -= Input::Current().WheelSteps() * RowHeight * 2;
  }
  // The first row starts above the list by the scrolled distance. The caller's vector must live
  // until EndList, which writes to it.
  m_Areas.push_back({place, Intersect(outer.Clip, place), -scroll.y, &scroll});
}

void Gui::EndList() {
  Flush();
  const Area list = m_Areas.back();
  m_Areas.pop_back();
  // Next began at -scroll, so adding the scroll gives the full height of the content. Ten buttons
  // take 300 pixels; in a list of 200, the scroll is limited to 0..100. The limit takes effect in
  // the next frame, since this one is already laid out.
  const float content = list.Next + list.Scroll->y;
  list.Scroll->y = Clamp(list.Scroll->y, 0.0f, std::max(content - list.Place.height, 0.0f));
}

void Gui::Label(std::string_view text, const Color& color) {
  Write(TakeRow(RowHeight * 0.8f), text, color, Alignment::Left);
}

bool Gui::Button(std::string_view text, std::string_view hint) {
  const Rect place = TakeRow(RowHeight);
  Fill(place, m_IsDown && IsOver(place) ? Touched : Raised);
  Write(place, text, Color::White, Alignment::Center);
  return Operate(place, hint);
}

bool Gui::Button(const Rect& place, std::string_view text) {
  Fill(place, m_IsDown && IsOver(place) ? Touched : Raised);
  Write(place, text, Color::White, Alignment::Center);
  return Operate(place, "");
}

bool Gui::Toggle(bool isOn, std::string_view text, std::string_view hint) {
  const Rect place = TakeRow(RowHeight);
  const Rect box{place.x + 4, place.y + 5, RowHeight - 10, RowHeight - 10};
  Fill(box, Raised);
  if (isOn) Fill({box.x + 3, box.y + 3, box.width - 6, box.height - 6}, Color::White);
  Write({place.x + RowHeight + 4, place.y, place.width - RowHeight, place.height}, text,
        Color::White, Alignment::Left);
  return Operate(place, hint) ? !isOn : isOn;
}

Rect Gui::TakeRow(float height) {
  Area& area = m_Areas.back();
  const Rect row{area.Place.x, area.Place.y + area.Next, area.Place.width, height};
  area.Next += height + Gap;
  return row;
}

// The clip is tested as well, so that rows scrolled out of a list do not react.
bool Gui::IsOver(const Rect& place) const {
  return place.Contains(m_Pointer) && m_Areas.back().Clip.Contains(m_Pointer);
}

// A tap needs both the press and the release inside. If a list has been scrolled in between, the
// row has moved away from m_PressedAt and is not tapped by accident.
bool Gui::Operate(const Rect& place, std::string_view hint) {
  if (!IsOver(place)) return false;
  m_Hint = hint;
  return m_WentUp && place.Contains(m_PressedAt);
}

void Gui::Fill(const Rect& place, const Color& color) {
  if (!place.Overlaps(m_Areas.back().Clip)) return;
  m_Mesh.UsePlainColors();
  // The mesh has its y axis pointing up and a rectangle starts at its lower edge: y 10 with height
  // 26 becomes -36.
  m_Mesh.AddRect({place.x, -place.y - place.height, place.width, place.height}, ToBytes(color));
}

void Gui::Write(const Rect& place, std::string_view text, const Color& color, Alignment alignment) {
  if (!place.Overlaps(m_Areas.back().Clip)) return;
  TextStyle style;
  style.Font = Theme::Current().Font;
  style.Size = FontSize;
  style.Alignment = alignment;
  style.Wraps = style.HasTags = false;
  m_Layout.Arrange(style, text, place.Size(), 1);
  AddText(m_Mesh, m_Layout, {place.x, -place.y}, 1, color);
}

// Everything drawn so far is clipped to the present area.
void Gui::Flush() {
  // Moves the origin from the upper left corner to the centre of the screen. At 800 x 600, the
  // point (10, -20) becomes (-390, 280).
  const Vector2 corner{-m_Picture.Size.x / 2, m_Picture.Size.y / 2};
  const Rect& clip = m_Areas.back().Clip;
  const uint32_t firstVertex = uint32_t(m_Picture.Vertices.size());
  for (CanvasVertex vertex : m_Mesh.Vertices()) {
    vertex.Position += corner;
    m_Picture.Vertices.push_back(vertex);
  }
  for (const GraphicMesh::Piece& piece : m_Mesh.Pieces()) {
    CanvasBatch batch;
    // Plain colours have no picture of their own and are drawn with the first page of the glyph
    // atlas.
    batch.Picture = piece.Picture ? piece.Picture : GlyphAtlas::Current().FirstPage();
    batch.FirstIndex = uint32_t(m_Picture.Indices.size());
    batch.IndexCount = piece.IndexCount;
    batch.IsClipped = true;
    batch.Clip = {corner.x + clip.x, corner.y - clip.y - clip.height, clip.width, clip.height};
    for (uint32_t i = 0; i < piece.IndexCount; ++i) {
      // Indices count from the start of the mesh, so they are shifted by the vertices that were in
      // the picture before.
      m_Picture.Indices.push_back(firstVertex + m_Mesh.Indices()[piece.FirstIndex + i]);
    }
    m_Picture.Batches.push_back(batch);
  }
  // Without this, the next Flush would add the same triangles again with another clip.
  m_Mesh.Clear();
}

}  // namespace engine

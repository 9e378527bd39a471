#pragma once

#include <string_view>
#include <vector>

#include "engine/graphics/CanvasPicture.h"
#include "engine/math/Color.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/GraphicMesh.h"

namespace engine {

// Simple controls for developers' tools. They are drawn over everything else, from within OnGui:
//   void Console::OnGui() {
//     Gui& gui = Gui::Current();
//     gui.BeginWindow(1, m_Place, "Console");
//     if (gui.Button("Clear")) m_Lines.clear();
//     gui.EndWindow();
//   }
// The controls keep no state between frames. The caller does. Positions are pixels from the upper
// left corner of the screen. In a window or list, each control is placed below the previous one.
class Gui {
 public:
  Gui();
  static Gui& Current();

  // The window can be dragged by its title, which changes `place`.
  void BeginWindow(int id, Rect& place, std::string_view title);
  void EndWindow();
  // The height is in pixels; 0 is the rest of the window. The list scrolls by dragging and with the
  // wheel.
  void BeginList(Vector2& scroll, float height = 0);
  void EndList();

  void Label(std::string_view text, const Color& color = Color::White);
  // True in the frame in which it is tapped. The hint shows while the pointer is over it.
  bool Button(std::string_view text, std::string_view hint = "");
  bool Button(const Rect& place, std::string_view text);
  // Returns the new value.
  bool Toggle(bool isOn, std::string_view text, std::string_view hint = "");

 private:
  // The position of the next control, and the visible part of the area.
  struct Area {
    Rect Place;
    Rect Clip;
    float Next = 0;
    Vector2* Scroll = nullptr;
  };

  void Draw();
  void ReadPointer();
  Rect TakeRow(float height);
  bool IsOver(const Rect& place) const;
  bool Operate(const Rect& place, std::string_view hint);
  void Fill(const Rect& place, const Color& color);
  void Write(const Rect& place, std::string_view text, const Color& color, Alignment alignment);
  void Flush();

  CanvasPicture m_Picture;
  GraphicMesh m_Mesh;
  TextLayout m_Layout;
  std::vector<Area> m_Areas;
  std::string m_Hint;
  Vector2 m_Pointer;
  Vector2 m_PressedAt;
  Vector2 m_Moved;
  bool m_IsDown = false;
  bool m_WentDown = false;
  bool m_WentUp = false;
  int m_DraggedWindow = 0;
};

}  // namespace engine

#pragma once

#include <string_view>
#include <vector>

#include "engine/graphics/CanvasPicture.h"
#include "engine/math/Color.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/GraphicMesh.h"

namespace engine {

// Plain controls for developers' tools, drawn over everything by whoever overrides OnGui:
//
//   void Console::OnGui() {
//     Gui& gui = Gui::Current();
//     gui.BeginWindow(1, m_Place, "Console");
//     if (gui.Button("Clear")) m_Lines.clear();
//     gui.EndWindow();
//   }
//
// Nothing is kept from frame to frame but what the caller keeps. Places are pixels from the upper
// left corner of the screen; within a window or list each control stands below the last one.
class Gui {
 public:
  Gui();
  static Gui& Current();

  // Dragged by its title; the place is the caller's.
  void BeginWindow(int id, Rect& place, std::string_view title);
  void EndWindow();
  // So many pixels high, the rest of the window if 0; dragged and turned by the wheel.
  void BeginList(Vector2& scroll, float height = 0);
  void EndList();

  void Label(std::string_view text, const Color& color = Color::White);
  // True in the frame in which it was tapped. The hint is shown while a finger or the mouse is over
  // it.
  bool Button(std::string_view text, std::string_view hint = "");
  bool Button(const Rect& place, std::string_view text);
  // Gives the new value.
  bool Toggle(bool isOn, std::string_view text, std::string_view hint = "");

 private:
  // Where the next control goes, and what can be seen of it.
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

/*
 * Collects log messages while the component is enabled and draws them in a window on the screen.
 * The engine's log calls OnReport, which appends to m_Logs; OnGui draws from that list, and its
 * Clear button empties it. Collecting does not depend on m_isShow, so messages that arrive while
 * the window is hidden are there when it opens.
 */
#include "framework/log/ZarnLoggerDialogSimple.h"

#include "engine/core/Application.h"
#include "engine/device/Window.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Gui.h"
#include "engine/ui/InputField.h"

namespace framework {

using engine::Color;
using engine::LogEntry;
using engine::LogKind;

REGISTER_CLASS(ZarnLoggerDialogSimple, "Zarn.Core.Log.ZarnLoggerDialogSimple");

void ZarnLoggerDialogSimple::OnCreate() {
  const engine::Vector2 screen = engine::Window::Current().Size();
  m_WindowRect = {10, 10, screen.x - 20, screen.y - 20};
}

void ZarnLoggerDialogSimple::OnEnable() {
  engine::Local<engine::Log>().Arrived.Add(this, &ZarnLoggerDialogSimple::OnReport);
}

void ZarnLoggerDialogSimple::OnDisable() {
  engine::Local<engine::Log>().Arrived.RemoveAll(this);
}

void ZarnLoggerDialogSimple::OnUpdate() {
  // The key is ignored while an input field is being edited, so that typing its character does not
  // toggle the window.
  if (engine::Input::Current().WentDown(toggleKey) && !engine::InputField::IsAnyEditing())
    m_isShow = !m_isShow;
}

void ZarnLoggerDialogSimple::OnGui() {
  if (!m_isShow) return;
  engine::Gui& gui = engine::Gui::Current();
  gui.BeginWindow(123456, m_WindowRect, "Console");
  gui.BeginList(m_ScrollPosition, m_WindowRect.height - 120);
  const LogEntry* last = nullptr;
  for (const LogEntry& entry : m_Logs) {
    // Only neighbours are compared: with collapse on, the texts A, A, B, A show as A, B, A.
    const bool isRepeated = m_isCollapse && last != nullptr && last->Text == entry.Text;
    last = &entry;
    if (isRepeated) continue;
    gui.Label(entry.Text, entry.Kind == LogKind::Error     ? Color::Red
                          : entry.Kind == LogKind::Warning ? Color::Yellow
                                                           : Color::White);
  }
  gui.EndList();
  if (gui.Button("Clear", "Clear the contents of the console.")) m_Logs.clear();
  m_isCollapse = gui.Toggle(m_isCollapse, "Collapse", "Hide repeated messages.");
  gui.EndWindow();
}

}  // namespace framework

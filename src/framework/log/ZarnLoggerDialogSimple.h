#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Fields.h"

namespace framework {

// Shows the engine's messages in a window on the screen. A key opens and closes it.
class ZarnLoggerDialogSimple : public engine::Component {
 public:
  engine::Key toggleKey = engine::Key::BackQuote;
  FIELDS(toggleKey)

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;
  void OnGui() override;

 private:
  void OnReport(const engine::LogEntry& entry) { m_Logs.push_back(entry); }

  std::vector<engine::LogEntry> m_Logs;
  engine::Vector2 m_ScrollPosition;
  engine::Rect m_WindowRect;
  bool m_isShow = false;
  bool m_isCollapse = false;
};

}  // namespace framework

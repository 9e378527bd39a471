#pragma once

#include <deque>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Animator;
class Object;
}  // namespace engine

namespace framework {
class VornObjectPool;
}  // namespace framework

namespace ui {

// The last lines about events in the match. The panel fades out when there is nothing new.
class VornLayerChat : public framework::ZarnBaseDialog {
 public:
  // Takes rich text, so escape everything that other players have written.
  void Log(const std::string& text);
  // The colour consists of hexadecimal digits, such as "ffffff".
  static std::string TagColor(std::string_view text, std::string_view color);
  void ClearChatObject();

  void OnEnable() override;
  void OnUpdate() override;

  FIELDS(BASE(ZarnBaseDialog), m_ChatPanelAnimator, m_ChatContainer, m_ChatPool, m_MaximumLine,
         m_TimeToLive)

 private:
  struct Line {
    engine::Ref<engine::Object> Element;
    std::optional<double> GoneAt;  // none until it starts to fade out
  };

  void RemoveOldest();

  engine::Ref<engine::Animator> m_ChatPanelAnimator;
  engine::Ref<engine::Object> m_ChatContainer;
  engine::Ref<framework::VornObjectPool> m_ChatPool;
  int m_MaximumLine = 5;
  float m_TimeToLive = 5;  // seconds without a new line

  std::deque<Line> m_Lines;         // the oldest first
  std::optional<double> m_FadesAt;  // none after the panel has faded out
};

}  // namespace ui

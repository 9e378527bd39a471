#pragma once

#include <string_view>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace battle {
class VornActorBase;
}
namespace data {
struct QuickChatMessage;
}
namespace engine {
class Camera;
class Label;
}  // namespace engine
namespace ui {
class ChatExpressionUI;
}

namespace presentation {

// A speech bubble with a text or an animated emotion. It is a child of the speaker's body, but is
// drawn over the scene, at the same size everywhere. It closes itself after a while.
class ChatUIDialog : public engine::Component {
 public:
  int32_t UserId = 0;
  engine::Callback<ChatUIDialog&> Callback;  // Runs when the bubble closes.

  // The text is shown as it stands, whatever it holds.
  void Show(int32_t userId, std::string_view message);
  void Show(int32_t userId, const data::QuickChatMessage& message);
  void Close();

  void OnLateUpdate() override;

  FIELDS(m_MessageText, m_DefineTime, m_Bubble, m_Message, m_Emotion, m_WidestText, m_Height)

 private:
  void Begin(int32_t userId, bool isText);
  void Follow(const battle::VornActorBase& speaker, const engine::Camera& camera);

  engine::Ref<engine::Label> m_MessageText;
  float m_DefineTime = 5;  // seconds
  engine::Ref<engine::Object> m_Bubble;
  engine::Ref<engine::Object> m_Message;
  engine::Ref<ui::ChatExpressionUI> m_Emotion;
  float m_WidestText = 280;  // A longer text wraps.
  float m_Height = 0;        // Metres above the feet.
  bool m_IsShow = false;
  double m_ClosesAt = 0;  // A deadline, as a body that is switched off gets no updates.
};

}  // namespace presentation

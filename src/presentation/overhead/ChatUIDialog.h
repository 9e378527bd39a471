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
// drawn over the scene and always has the same size. It closes by itself after some seconds.
class ChatUIDialog : public engine::Component {
 public:
  int32_t UserId = 0;
  engine::Callback<ChatUIDialog&> Callback;  // called when the bubble closes

  // Shows the text without interpreting tags.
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
  float m_WidestText = 280;  // in units; longer texts are wrapped
  float m_Height = 0;        // metres above the feet
  bool m_IsShow = false;
  double m_ClosesAt = 0;  // a time, because the body gets no updates while it is inactive
};

}  // namespace presentation

#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ui {

class InteractiveCooldownButton;

// The button for an expression. Also used for the animated picture in a speech bubble. In the
// battle look, it has no background.
class ChatExpressionUI : public engine::Component {
 public:
  using Picture = engine::Shared<engine::Sprite>;

  int32_t ID = 0;  // id of the QuickChatMessage row
  engine::Callback<ChatExpressionUI&> Callback;
  engine::Ref<InteractiveCooldownButton> CooldownButton;  // none for phrases

  void SetupEmotion(int32_t id, std::vector<Picture> sprites, bool isLock, bool isBattleLook);
  void SetupEmote(int32_t id, const Picture& sprite, bool isBattleLook);
  // The message is a text key.
  void SetupPreset(int32_t id, const std::string& message, bool isBattleLook);
  // These only change the look.
  void SetupEmotion(bool isBattleLook) { ActiveBackground(!isBattleLook); }
  void SetupEmote(bool isBattleLook) { ActiveBackground(!isBattleLook); }
  void SetupPreset(bool isBattleLook);

  void OnSelect() { Callback(*this); }
  void OnUnSelect();
  void ActiveBackground(bool isActive);

  void OnEnable() override;

  FIELDS(Lock, m_Image, m_Message, m_Background, m_IsPlayAnimation, m_Sprites, m_DefaultColor,
         m_AlphaColor, m_BackgroundGameplaySprite, m_BackgroundComhallSprite, FramePerSec,
         CooldownButton)
  OPERATIONS(&ChatExpressionUI::OnSelect, &ChatExpressionUI::OnUnSelect,
             &ChatExpressionUI::ActiveBackground)

 private:
  void StartAnimation();
  engine::Routine PlayFrames();

  engine::Ref<engine::Object> Lock;
  engine::Ref<engine::Image> m_Image;
  engine::Ref<engine::Label> m_Message;
  engine::Ref<engine::Image> m_Background;
  bool m_IsPlayAnimation = false;
  std::vector<Picture> m_Sprites;
  engine::Color m_DefaultColor = engine::Color::White;
  engine::Color m_AlphaColor = engine::Color::White;
  Picture m_BackgroundGameplaySprite;
  Picture m_BackgroundComhallSprite;
  float FramePerSec = 30;
  engine::RoutineHandle m_Animation;
};

}  // namespace ui

#pragma once

#include <string>

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

class ChatPanel;
class ChatPanelController;
class InteractiveCooldownButton;

// What the hall's chat and the match's list of expressions share: emotes, emotions and phrases each
// rest for a while after one has been sent.
class VornLayerExpression : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnExpressionGameplay;  // An expression has been sent.
  engine::Callback<const std::string&> OnToast;

  ChatPanelController& ChatExpressionController() const;

  // Each takes the id of a QuickChatMessage row, and refuses it while its kind rests.
  virtual void OnSelectEmote(int32_t id);
  void OnSelectEmotion(int32_t id);
  void OnSelectPreset(int32_t id);

  // The time passes for the cooldowns also while the screen is hidden.
  void OnEnable() override;
  void OnDisable() override;

  FIELDS(BASE(ZarnBaseDialog), m_ChatExpressionController, m_ButtonEmoteCooldown,
         m_ButtonEmotionCooldown, m_ButtonPresetCooldown)

 protected:
  // Ends all cooldowns and builds the buttons.
  void CreateExpression(bool isBattleLook);
  virtual void CloseExpressionList() = 0;
  void Toast(const char* key) const;

 private:
  using Timer = engine::Ref<InteractiveCooldownButton>;

  // The page, which may be none, has the buttons whose overlays follow the timer.
  void BindTimer(const Timer& timer, engine::Ref<ChatPanel> page, bool& isCooldown);
  void Select(int32_t id, const Timer& timer, engine::Ref<ChatPanel> page, bool& isCooldown);

  engine::Ref<ChatPanelController> m_ChatExpressionController;
  Timer m_ButtonEmoteCooldown;
  Timer m_ButtonEmotionCooldown;
  Timer m_ButtonPresetCooldown;
  bool m_IsEmoteCooldown = false;
  bool m_IsEmotionCooldown = false;
  bool m_IsPresetCooldown = false;
  double m_HiddenAt = 0;
};

}  // namespace ui

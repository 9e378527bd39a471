#pragma once

#include <string>

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

class ChatPanel;
class ChatPanelController;
class InteractiveCooldownButton;

// Base of the hall's chat and the match's list of expressions. Emotes, emotions and phrases have
// separate cooldowns.
class VornLayerExpression : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnExpressionGameplay;  // an expression was sent
  engine::Callback<const std::string&> OnToast;

  ChatPanelController& ChatExpressionController() const;

  // These take the id of a QuickChatMessage row. They do nothing during the cooldown.
  virtual void OnSelectEmote(int32_t id);
  void OnSelectEmotion(int32_t id);
  void OnSelectPreset(int32_t id);

  // The cooldowns continue while the screen is hidden.
  void OnEnable() override;
  void OnDisable() override;

  FIELDS(BASE(ZarnBaseDialog), m_ChatExpressionController, m_ButtonEmoteCooldown,
         m_ButtonEmotionCooldown, m_ButtonPresetCooldown)

 protected:
  // Ends all cooldowns and creates the buttons.
  void CreateExpression(bool isBattleLook);
  virtual void CloseExpressionList() = 0;
  void Toast(const char* key) const;

 private:
  using Timer = engine::Ref<InteractiveCooldownButton>;

  // The overlays of the buttons on this page show the timer. The page may be none.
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

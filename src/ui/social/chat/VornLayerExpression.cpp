/*
 * Sends expressions and keeps a separate cooldown for each of three kinds. CreateExpression ties
 * each timer to its flag and page and leads the list's choices to the OnSelect methods, which end
 * in Select. Select sets the flag, starts the timer, blocks the page's overlays and sends the id;
 * the timer then updates the overlays and finally clears the flag. OnDisable notes the time and
 * OnEnable moves the timers on by the time spent hidden.
 */
#include "ui/social/chat/VornLayerExpression.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "social/chat/VornChatMessageManager.h"
#include "ui/social/chat/ChatPanel.h"
#include "ui/social/chat/ChatPanelController.h"
#include "ui/widgets/buttons/InteractiveCooldownButton.h"
#include "ui/widgets/chat/ChatExpressionUI.h"

namespace ui {

using engine::Ref;

REGISTER_CLASS(VornLayerExpression, "Zarn.Vorn.Layer.Common.VornLayerExpression");

namespace {

template <class Each>
void ForEachOverlay(const Ref<ChatPanel>& page, Each each) {
  if (!page) return;
  for (const ChatPanel::Row& button : page->Chats()) {
    // Buttons without an overlay are skipped, but each row must have a ChatExpressionUI.
    if (const auto overlay = button->GetComponent<ChatExpressionUI>()->CooldownButton)
      each(*overlay);
  }
}

}  // namespace

ChatPanelController& VornLayerExpression::ChatExpressionController() const {
  return *m_ChatExpressionController;
}

void VornLayerExpression::CreateExpression(bool isBattleLook) {
  ChatPanelController& list = ChatExpressionController();
  BindTimer(m_ButtonEmoteCooldown, list.m_ActionPanel, m_IsEmoteCooldown);
  BindTimer(m_ButtonEmotionCooldown, list.m_EmotionPanel, m_IsEmotionCooldown);
  // Presets have no page of overlays, so this timer only clears its flag.
  BindTimer(m_ButtonPresetCooldown, nullptr, m_IsPresetCooldown);
  list.OnSelectEmoteCallback = {this, &VornLayerExpression::OnSelectEmote};
  list.OnSelectEmotionCallback = {this, &VornLayerExpression::OnSelectEmotion};
  list.OnSelectPresetCallback = {this, &VornLayerExpression::OnSelectPreset};
  list.Init();
  list.CreateExpression(isBattleLook);
}

// The timers belong to this screen, so the callbacks may refer to its members.
void VornLayerExpression::BindTimer(const Timer& timer, Ref<ChatPanel> page, bool& isCooldown) {
  isCooldown = false;
  // The page is copied now, but its rows are looked up at each step. That is why the timers can be
  // bound before the list creates its buttons.
  timer->UpdateCooldownCallback = [page](float step) {
    ForEachOverlay(page, [&](auto& overlay) { overlay.UpdateCooldown(step, false); });
  };
  timer->CooldownCallback = [page, &isCooldown] {
    isCooldown = false;
    // Resets the overlays, because one very long frame could leave them blocked.
    ForEachOverlay(page, [](auto& overlay) { overlay.SetDefault(0, false); });
  };
}

void VornLayerExpression::OnSelectEmote(int32_t id) {
  Select(id, m_ButtonEmoteCooldown, ChatExpressionController().m_ActionPanel, m_IsEmoteCooldown);
}

void VornLayerExpression::OnSelectEmotion(int32_t id) {
  Select(id, m_ButtonEmotionCooldown, ChatExpressionController().m_EmotionPanel,
         m_IsEmotionCooldown);
}

void VornLayerExpression::OnSelectPreset(int32_t id) {
  Select(id, m_ButtonPresetCooldown, nullptr, m_IsPresetCooldown);
}

void VornLayerExpression::Select(int32_t id, const Timer& timer, Ref<ChatPanel> page,
                                 bool& isCooldown) {
  // Tests and sets the flag in one step: the first choice gets false and goes on, while a second
  // one gets true, shows the toast and leaves the running timer alone.
  if (std::exchange(isCooldown, true)) return Toast("STILL_COOLDOWN");
  timer->Cooldown();
  ForEachOverlay(page, [](auto& overlay) {
    overlay.IsUpdateDone = false;
    overlay.SetDefault(0, true);
  });
  // The cooldown is already running here, so it applies whatever becomes of the sending.
  social::VornChatMessageManager::I().Send(id);
  OnExpressionGameplay();
  // Stays last, because in a match this hides the whole screen.
  CloseExpressionList();
}

void VornLayerExpression::Toast(const char* key) const {
  OnToast(data::LocalizeSystem::Get(key));
}

void VornLayerExpression::OnEnable() {
  for (const Timer& timer :
       {m_ButtonEmoteCooldown, m_ButtonEmotionCooldown, m_ButtonPresetCooldown}) {
    // Hidden at 100 and shown again at 103, a timer moves on by 3, as if the screen had stayed
    // visible.
    if (timer) timer->Advance(float(engine::Time::Now() - m_HiddenAt));
  }
}

void VornLayerExpression::OnDisable() {
  m_HiddenAt = engine::Time::Now();
}

}  // namespace ui

/*
 * Fills a button with a series of pictures, a single picture or a localized phrase. Each setup
 * with an id stores it, sets the content and then applies the look. A series plays as an endless
 * loop in a routine, whose handle is kept so that a new start can stop the old loop.
 */
#include "ui/widgets/chat/ChatExpressionUI.h"

#include <utility>

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/InteractiveCooldownButton.h"

namespace ui {

REGISTER_CLASS(ChatExpressionUI, "Zarn.Vorn.Chat.ChatExpressionUI");

void ChatExpressionUI::SetupEmotion(int32_t id, std::vector<Picture> sprites, bool isLock,
                                    bool isBattleLook) {
  ID = id;
  m_Sprites = std::move(sprites);
  // Shown at once, because the routine waits a frame first and is not started here on an inactive
  // object.
  ShowSprite(m_Image, ElementAt(m_Sprites, 0));
  if (!isLock) SetShown(Lock, false);
  // Does not ask m_IsPlayAnimation, which only decides whether OnEnable starts the loop.
  if (IsActiveAndEnabled()) StartAnimation();
  SetupEmotion(isBattleLook);
}

void ChatExpressionUI::SetupEmote(int32_t id, const Picture& sprite, bool isBattleLook) {
  ID = id;
  ShowSprite(m_Image, sprite);
  SetupEmote(isBattleLook);
}

void ChatExpressionUI::SetupPreset(int32_t id, const std::string& message, bool isBattleLook) {
  ID = id;
  SetText(m_Message, data::LocalizeSystem::Get(message));
  // The look sets a colour only for battle, so a reused button would otherwise keep m_AlphaColor.
  if (m_Message) m_Message->Color = m_DefaultColor;
  SetupPreset(isBattleLook);
}

void ChatExpressionUI::SetupPreset(bool isBattleLook) {
  if (m_Message && isBattleLook) m_Message->Color = m_AlphaColor;
  if (m_Background) {
    m_Background->Sprite = isBattleLook ? m_BackgroundGameplaySprite : m_BackgroundComhallSprite;
  }
  ActiveBackground(!isBattleLook);
}

void ChatExpressionUI::OnUnSelect() {
  GetObject().SetLocalScale({1, 1, 1});
}

void ChatExpressionUI::ActiveBackground(bool isActive) {
  if (m_Background) m_Background->SetEnabled(isActive);
}

void ChatExpressionUI::OnEnable() {
  if (m_IsPlayAnimation) StartAnimation();
}

void ChatExpressionUI::StartAnimation() {
  m_Animation.Stop();
  if (m_Image && !m_Sprites.empty()) m_Animation = StartRoutine(PlayFrames());
}

engine::Routine ChatExpressionUI::PlayFrames() {
  for (std::size_t frame = 0;; ++frame) {
    co_await engine::NextFrame();
    // Reads the list anew, because a setup may replace it during a wait. With 4 sprites, frame 5
    // shows index 1.
    ShowSprite(m_Image, m_Sprites.empty() ? nullptr : m_Sprites[frame % m_Sprites.size()]);
    co_await engine::Seconds(1 / FramePerSec);
  }
}

}  // namespace ui

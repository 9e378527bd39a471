/*
 * Gives the background its normal colour again on request, and does nothing if there is no
 * background.
 */
#include "ui/social/chat/ChatPanelAutomaticHide.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"

namespace ui {

REGISTER_CLASS(ChatPanelAutomaticHide, "Zarn.Vorn.Chat.ChatPanelAutomaticHide");

void ChatPanelAutomaticHide::Provoke() {
  if (m_Background) m_Background->Color = normalColor;
}

}  // namespace ui

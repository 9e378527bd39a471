/*
 * Keeps a limited queue of rows on one page and shows a placeholder while there are none. When the
 * page is full, Create() removes the oldest row before it adds the new one.
 */
#include "ui/social/chat/ChatPanel.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Toggle.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(ChatPanel, "Zarn.Vorn.Chat.ChatPanel");

void ChatPanel::SetOpen(bool isOpen) {
  if (m_Toggle) {
    // The toggle's object is switched off during the change, so that the toggle group does not
    // react.
    m_Toggle->GetObject().SetActive(false);
    m_Toggle->SetSilently(isOpen);
    m_Toggle->GetObject().SetActive(true);
  }
  SetShown(m_Price, isOpen);
  GetObject().SetActive(isOpen);
}

void ChatPanel::Create(Row chat) {
  // The check for an empty queue protects front() if the limit is 0, in which case the page still
  // holds one row.
  if (!m_Chats.empty() && int32_t(m_Chats.size()) >= m_MaxContent) {
    const Row oldest = m_Chats.front();
    m_Chats.pop_front();
    m_DestroyItemCallback ? m_DestroyItemCallback(oldest) : oldest->Destroy();
  }
  chat->SetParent(m_Parent, false);
  chat->SetLocalScale({1, 1, 1});
  chat->SetLocalPosition({});
  m_Chats.push_back(chat);
  SetShown(NoMessage, false);
}

void ChatPanel::Destroy() {
  for (const Row& chat : std::exchange(m_Chats, {})) {
    // A row may already have been destroyed elsewhere.
    if (chat) chat->Destroy();
  }
  SetShown(NoMessage, true);
}

}  // namespace ui

#pragma once

#include "engine/reflect/List.h"
#include "ui/social/chat/ChatPanelController.h"

namespace net {
struct SlotData;
}

namespace ui {

// The chat window, which also shows how many megaphones the player has.
class FullChatPanelController : public ChatPanelController {
 public:
  static constexpr int32_t MAX_MEGAPHONE_AMOUNT = 99;  // higher amounts are shown as "99+"

  void ShowPanel() override;
  void LoadUserData() override;
  // The list may be none.
  void SetMegaphone(const engine::List<engine::Shared<net::SlotData>>& itemList);

  FIELDS(BASE(ChatPanelController), m_WorldChatItem)

 private:
  engine::Ref<engine::Label> m_WorldChatItem;
};

}  // namespace ui

#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/Pictures.h"

namespace engine {
class Button;
class Label;
class Object;
}  // namespace engine
namespace net {
struct Mail;
}  // namespace net

namespace ui {

class CellList;

// One letter in the mailbox. Whatever it says is shown as it was written.
class MailUI : public engine::Component {
 public:
  engine::Callback<int32_t> OnCollect;  // or to delete, where the letter brings nothing

  void Init(const net::Mail& mail);
  void OnSentCollect() { OnCollect(m_ItemID); }
  void OpenLink();

  // The first address of a secure web page in a text; empty without one.
  static std::string FindLink(std::string_view text);

  FIELDS(m_ItemName, m_ItemDetail, m_ItemExpireDate, m_Icon, m_SenderIcons, m_SystemIcon,
         m_CollectButton, m_DeleteButton, m_MailTemplateButton, m_RewardList)
  OPERATIONS(&MailUI::OnSentCollect, &MailUI::OpenLink)

 private:
  engine::Ref<engine::Label> m_ItemName;
  engine::Ref<engine::Label> m_ItemDetail;
  engine::Ref<engine::Label> m_ItemExpireDate;
  engine::Ref<engine::Image> m_Icon;
  Sprites m_SenderIcons;  // by gender
  engine::Shared<engine::Sprite> m_SystemIcon;
  engine::Ref<engine::Button> m_CollectButton;
  engine::Ref<engine::Button> m_DeleteButton;
  engine::Ref<engine::Button> m_MailTemplateButton;  // the message, which may hold a link
  engine::Ref<CellList> m_RewardList;

  int32_t m_ItemID = 0;
  std::string m_Link;
};

}  // namespace ui

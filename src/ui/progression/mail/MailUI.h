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

// One mail in the mailbox. Its text is shown without interpreting tags.
class MailUI : public engine::Component {
 public:
  engine::Callback<int32_t> OnCollect;  // deletes the mail if it has no attachments
  engine::Callback<> OnRead;            // the player has tapped a message that is cut

  void Init(const net::Mail& mail);
  void OnSentCollect() { OnCollect(m_ItemID); }
  // Opens the message if it is cut, and otherwise the web page that it names.
  void OnClickMessage();

  // The first secure web address in a text; empty if there is none.
  static std::string FindLink(std::string_view text);
  // The complete message as rich text, in which the player can tap the address.
  static std::string FullText(std::string_view message);

  FIELDS(m_ItemName, m_ItemDetail, m_ItemExpireDate, m_Icon, m_SenderIcons, m_SystemIcon,
         m_CollectButton, m_DeleteButton, m_RewardList)
  OPERATIONS(&MailUI::OnSentCollect, &MailUI::OnClickMessage)

 private:
  engine::Ref<engine::Label> m_ItemName;
  engine::Ref<engine::Label> m_ItemDetail;
  engine::Ref<engine::Label> m_ItemExpireDate;
  engine::Ref<engine::Image> m_Icon;
  Sprites m_SenderIcons;  // by gender
  engine::Shared<engine::Sprite> m_SystemIcon;
  engine::Ref<engine::Button> m_CollectButton;
  engine::Ref<engine::Button> m_DeleteButton;
  engine::Ref<CellList> m_RewardList;

  int32_t m_ItemID = 0;
  std::string m_Link;
};

}  // namespace ui

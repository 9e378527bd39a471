/*
 * Turns a mail into a row of the mailbox and finds the first web address in its text. Both Init
 * and FullText pass the message through SafeLine before MarkLink adds its tags; in the other
 * order, these tags would be treated as the sender's text. Init also stores the address, which
 * OnClickMessage opens later.
 */
#include "ui/progression/mail/MailUI.h"

#include "data/cache/ServerTime.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/device/OpenAddress.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "net/protocol/progression/MailRecords.h"
#include "ui/progression/Dates.h"
#include "ui/progression/mail/MailItemUI.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

constexpr std::size_t LongestParagraph = 5000;
constexpr std::size_t LongestInRow = 600;
constexpr std::string_view Secure = "https://";
constexpr std::string_view HostCharacters =
    "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_-";

// Returns whether the text begins with a host name, that is, with names separated by dots.
bool BeginsWithHost(std::string_view address) {
  const std::size_t name = address.find_first_not_of(HostCharacters);
  // In "a.b/c" the first other character is the dot at 1 and a host character follows, so it
  // passes; "a" and ".b" fail. The size has to be compared because after a final dot substr is
  // empty, and find reports an empty text as found.
  return name != 0 && name != address.npos && address[name] == '.' &&
         HostCharacters.find(address.substr(name + 1, 1)) != address.npos &&
         name + 1 < address.size();
}

std::string MarkLink(const std::string& text, const std::string& link) {
  if (link.empty()) return text;
  return engine::Replace(text, link,
                         "<link=" + link + "><color=#2f6fe0>" + link + "</color></link>");
}

}  // namespace

REGISTER_CLASS(MailUI, "Zarn.Vorn.Ui.MailUI");

void MailUI::Init(const net::Mail& mail) {
  if (m_ItemID != mail.MailId) engine::Pointers::Current().Renew(GetObject());
  m_ItemID = mail.MailId;
  m_ItemName->Text = engine::SafeLine(mail.Title);
  // Searched in the complete message. If the shortened row text no longer contains the whole
  // address, MarkLink finds nothing to mark.
  m_Link = FindLink(mail.Message);
  m_ItemDetail->Text = MarkLink(engine::SafeLine(mail.Message, LongestInRow), m_Link);
  m_ItemExpireDate->Text = mail.ExpiryDate == 0
                               ? ""
                               : engine::Format(data::LocalizeSystem::Get("MAIL_DELETED_ON"),
                                                DateText(data::LocalTime(mail.ExpiryDate), "yy"));
  // Gender counts from 1, so 1 takes the first icon. A mail without a sender looks up -1 and gets
  // the system icon.
  const auto sender = SpriteAt(m_SenderIcons, mail.Sender ? mail.Sender->Gender - 1 : -1);
  m_Icon->Sprite = sender ? sender : m_SystemIcon;
  SetShown(m_CollectButton, bool(mail.RewardList));
  SetShown(m_DeleteButton, !mail.RewardList);
  // The row may still show the attachments of an earlier mail.
  if (!mail.RewardList) return m_RewardList->Clear();
  m_RewardList->Show<MailItemUI>(mail.RewardList,
                                 [](MailItemUI& cell, const auto& item) { cell.Init(*item); });
}

void MailUI::OnClickMessage() {
  if (m_ItemDetail->IsCut()) return OnRead();
  if (!m_Link.empty()) engine::OpenAddress(m_Link);
}

std::string MailUI::FindLink(std::string_view text) {
  const std::string pathCharacters = std::string(HostCharacters) + ".,@?^=%&;:/~+#";
  for (std::size_t at = text.find(Secure); at != text.npos; at = text.find(Secure, at + 1)) {
    std::string_view address = text.substr(at + Secure.size());
    address = address.substr(0, address.find_first_not_of(pathCharacters));
    // Drops punctuation that belongs to the sentence: "a.b/c., see" is first cut at the space to
    // "a.b/c.," and then to "a.b/c". If nothing else is left, the result is empty and
    // BeginsWithHost rejects it.
    address = address.substr(0, address.find_last_not_of(".,:") + 1);
    if (BeginsWithHost(address)) return std::string(Secure) + std::string(address);
  }
  return "";
}

std::string MailUI::FullText(std::string_view message) {
  std::string text;
  for (const std::string_view paragraph : engine::Split(message, "\n")) {
    // Line breaks are put back here, except before the first paragraph that has text.
    if (!text.empty()) text += "\n";
    text += engine::SafeLine(paragraph, LongestParagraph);
  }
  return MarkLink(text, FindLink(message));
}

}  // namespace ui

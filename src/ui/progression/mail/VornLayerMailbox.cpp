/*
 * Keeps the player's mails in ReadList and shows them as rows, with one of them in full length on
 * request. Both a new response and a removal by id change the list and then call ShowLetters,
 * which brings the rows, the buttons and the notification in line with it. The requests to collect
 * or delete change nothing here themselves; a mail stays until RemoveCollectedMessage or a new
 * response takes it away.
 */
#include "ui/progression/mail/VornLayerMailbox.h"

#include <algorithm>

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/PlayerText.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "ui/progression/mail/MailUI.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/Question.h"
#include "ui/widgets/RecyclingList.h"

namespace ui {
namespace {

// The school writes keys of the game's texts, so that everybody reads them in the own language. The
// lines after a key are the values for its text.
std::string InOwnLanguage(const std::string& text) {
  const auto lines = engine::Split(text, "\n");
  std::string known = data::LocalizeSystem::ContainKey(std::string(lines[0]));
  if (known.empty()) return text;
  for (std::size_t i = 1; i < lines.size(); ++i) {
    // The line after the key has index 1 but fills {0}: "KEY", "5", "Gold" puts 5 in place of {0}
    // and Gold in place of {1}.
    known = engine::Replace(known, "{" + std::to_string(i - 1) + "}", lines[i]);
  }
  return known;
}

bool HasGoods(const engine::Shared<net::Mail>& mail) {
  return bool(mail->RewardList);
}

}  // namespace

REGISTER_CLASS(VornLayerMailbox, "Zarn.Vorn.Layer.VornLayerMailbox");

void VornLayerMailbox::OnLoadMailList(const net::MailGetResponse& response) {
  ReadList.clear();
  if (response.MailList) ReadList = response.MailList.Items();
  // Missing entries are removed here and, for the attachments, in the loop below, because the rows
  // and their cells use each entry without a check.
  std::erase(ReadList, nullptr);
  for (const auto& mail : ReadList) {
    if (mail->RewardList) std::erase(mail->RewardList.Items(), nullptr);
    // Mails from players stay as they were written, even if a line happens to equal a key.
    if (mail->Sender && mail->Sender->UserId != 0) continue;
    mail->Title = InOwnLanguage(mail->Title);
    mail->Message = InOwnLanguage(mail->Message);
  }
  ShowLetters();
}

void VornLayerMailbox::RemoveCollectedMessage(const engine::List<int32_t>& mailIds) {
  std::erase_if(ReadList, [&](const auto& mail) { return mailIds.Contains(mail->MailId); });
  ShowLetters();
}

// Collecting deletes no other letters, because the player may not have read them.
void VornLayerMailbox::OnSentAllCollect() {
  const bool isCollecting = std::ranges::any_of(ReadList, HasGoods);
  const auto mailIds = engine::List<int32_t>::New();
  for (const auto& mail : ReadList) {
    // With one mail that has attachments and one that has none, only the first is sent. If no mail
    // has any, the comparison with false selects them all.
    if (HasGoods(mail) == isCollecting) mailIds.Add(mail->MailId);
  }
  if (!mailIds.IsNoneOrEmpty()) OnReadRequest(mailIds);
}

void VornLayerMailbox::DialogHide() {
  CloseLetter();
  ZarnBaseDialog::DialogHide();
}

void VornLayerMailbox::Read(const net::Mail& mail) {
  m_LetterTitle->Text = engine::SafeLine(mail.Title);
  m_LetterText->Text = MailUI::FullText(mail.Message);
  m_Letter->SetActive(true);
  m_LetterPage->SetVerticalPosition(1);
}

void VornLayerMailbox::ShowLetters() {
  m_MailList->Show<MailUI>(
      int(ReadList.size()), [self = engine::Ref(this)](MailUI& row, int index) {
        const auto& mail = self->ReadList[std::size_t(index)];
        row.OnCollect = [self](int32_t mailId) { self->OnReadRequest({mailId}); };
        // The callback holds the mail itself and not its index, so it still opens the right one
        // after ReadList has changed.
        row.OnRead = [self, mail] { self->Read(*mail); };
        row.Init(*mail);
      });
  const bool bringsAnything = std::ranges::any_of(ReadList, HasGoods);
  SetShown(m_CollectAllButton, bringsAnything);
  SetShown(m_DeleteAllButton, !bringsAnything && !ReadList.empty());
  m_DeleteQuestion->Close();  // it was about other letters
  m_NoMsg->SetActive(ReadList.empty());
  OnSetMailNotification(!ReadList.empty());
}

}  // namespace ui

#include "ui/progression/mail/VornLayerMailbox.h"

#include <algorithm>

#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "ui/progression/mail/MailUI.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/RecyclingList.h"

namespace ui {

REGISTER_CLASS(VornLayerMailbox, "Zarn.Vorn.Layer.VornLayerMailbox");

void VornLayerMailbox::OnLoadMailList(const net::MailGetResponse& response) {
  ReadList.clear();
  if (response.MailList) ReadList = response.MailList.Items();
  std::erase(ReadList, nullptr);
  for (const auto& mail : ReadList) {
    if (mail->RewardList) std::erase(mail->RewardList.Items(), nullptr);
  }
  ShowLetters();
}

void VornLayerMailbox::RemoveCollectedMessage(const engine::List<int32_t>& mailIds) {
  std::erase_if(ReadList, [&](const auto& mail) { return mailIds.Contains(mail->MailId); });
  ShowLetters();
}

void VornLayerMailbox::OnSentAllCollect() {
  const auto mailIds = engine::List<int32_t>::New();
  for (const auto& mail : ReadList) mailIds.Add(mail->MailId);
  if (!mailIds.IsNoneOrEmpty()) OnReadRequest(mailIds);
}

void VornLayerMailbox::ShowLetters() {
  m_MailList->Show<MailUI>(
      int(ReadList.size()), [self = engine::Ref(this)](MailUI& row, int index) {
        row.OnCollect = [self](int32_t mailId) { self->OnReadRequest({mailId}); };
        row.Init(*self->ReadList[std::size_t(index)]);
      });
  const bool bringsAnything =
      std::ranges::any_of(ReadList, [](const auto& mail) { return bool(mail->RewardList); });
  SetShown(m_CollectAllButton, bringsAnything);
  SetShown(m_DeleteAllButton, !bringsAnything && !ReadList.empty());
  m_NoMsg->SetActive(ReadList.empty());
  OnSetMailNotification(!ReadList.empty());
}

}  // namespace ui

#pragma once

#include "engine/reflect/List.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/progression/MailRecords.h"

namespace engine {
class Button;
}

namespace ui {

class RecyclingList;

// The player's mails. The list is kept while the screen is hidden.
class VornLayerMailbox : public framework::ZarnBaseDialog {
 public:
  // Collects the attachments, or deletes the mails.
  engine::Callback<const engine::List<int32_t>&> OnReadRequest;
  engine::Callback<bool> OnSetMailNotification;  // whether there are any mails

  // An empty list is sent as none.
  void OnLoadMailList(const net::MailGetResponse& response);
  // Call it when the attachments of these mails have been collected.
  void RemoveCollectedMessage(const engine::List<int32_t>& mailIds);

  void OnSentAllCollect();
  void OnCloseWindowPointerUp() { DialogHide(); }

  FIELDS(BASE(ZarnBaseDialog), m_MailList, m_NoMsg, m_CollectAllButton, m_DeleteAllButton)
  OPERATIONS(&VornLayerMailbox::OnSentAllCollect, &VornLayerMailbox::OnCloseWindowPointerUp)

 private:
  void ShowLetters();

  engine::Ref<RecyclingList> m_MailList;
  engine::Ref<engine::Object> m_NoMsg;
  // Only one of these is visible, depending on whether any mail has attachments.
  engine::Ref<engine::Button> m_CollectAllButton;
  engine::Ref<engine::Button> m_DeleteAllButton;

  std::vector<engine::Shared<net::Mail>> ReadList;
};

}  // namespace ui

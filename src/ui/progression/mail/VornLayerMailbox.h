#pragma once

#include "engine/core/Object.h"
#include "engine/reflect/List.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/progression/MailRecords.h"

namespace engine {
class Button;
class Label;
class ScrollRect;
}  // namespace engine

namespace ui {

class Question;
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
  void CloseLetter() { m_Letter->SetActive(false); }

  void DialogHide() override;

  FIELDS(BASE(ZarnBaseDialog), m_MailList, m_NoMsg, m_CollectAllButton, m_DeleteAllButton,
         m_DeleteQuestion, m_Letter, m_LetterTitle, m_LetterPage, m_LetterText)
  using Self = VornLayerMailbox;
  OPERATIONS(&Self::OnSentAllCollect, &Self::OnCloseWindowPointerUp, &Self::CloseLetter)

 private:
  void ShowLetters();
  void Read(const net::Mail& mail);

  engine::Ref<RecyclingList> m_MailList;
  engine::Ref<engine::Object> m_NoMsg;
  // Only one of these is visible, depending on whether any mail has attachments.
  engine::Ref<engine::Button> m_CollectAllButton;
  engine::Ref<engine::Button> m_DeleteAllButton;
  engine::Ref<Question> m_DeleteQuestion;
  // One mail in full length, over the others.
  engine::Ref<engine::Object> m_Letter;
  engine::Ref<engine::Label> m_LetterTitle;
  engine::Ref<engine::ScrollRect> m_LetterPage;
  engine::Ref<engine::Label> m_LetterText;

  std::vector<engine::Shared<net::Mail>> ReadList;
};

}  // namespace ui

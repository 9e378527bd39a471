#pragma once

#include "engine/reflect/List.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/progression/MailRecords.h"

namespace engine {
class Button;
}

namespace ui {

class RecyclingList;

// The player's letters. It keeps them between two openings.
class VornLayerMailbox : public framework::ZarnBaseDialog {
 public:
  engine::Callback<const engine::List<int32_t>&> OnReadRequest;  // collects, or deletes
  engine::Callback<bool> OnSetMailNotification;                  // Whether there is any letter.

  // An empty list travels as none.
  void OnLoadMailList(const net::MailGetResponse& response);
  // The lobby has handed over what these letters bring.
  void RemoveCollectedMessage(const engine::List<int32_t>& mailIds);

  void OnSentAllCollect();
  void OnCloseWindowPointerUp() { DialogHide(); }

  FIELDS(BASE(ZarnBaseDialog), m_MailList, m_NoMsg, m_CollectAllButton, m_DeleteAllButton)
  OPERATIONS(&VornLayerMailbox::OnSentAllCollect, &VornLayerMailbox::OnCloseWindowPointerUp)

 private:
  void ShowLetters();

  engine::Ref<RecyclingList> m_MailList;
  engine::Ref<engine::Object> m_NoMsg;
  // One of them, by whether any letter brings something.
  engine::Ref<engine::Button> m_CollectAllButton;
  engine::Ref<engine::Button> m_DeleteAllButton;

  std::vector<engine::Shared<net::Mail>> ReadList;
};

}  // namespace ui

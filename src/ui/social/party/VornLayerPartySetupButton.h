#pragma once

#include "engine/core/Object.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Button;
}

namespace ui {

// The play button. In the hall it opens the party lobby. There it starts the search for a match
// and, during the search, cancels it. Only the owner of the party can use it.
class VornLayerPartySetupButton : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnClickPlay;
  engine::Callback<> OnClickStart;
  engine::Callback<> OnClickCancel;
  engine::Callback<const std::string&> OnMessage;

  // Takes its particle effects from the pool.
  void Init();
  void SetPlayBtn(bool isHost);
  void SetFindingBtn(bool isFinding);
  void SetButtonInLobby(bool isInLobby);
  // Shows on the button that the backpack has no room for the rewards of a match.
  void SetInventoryFull(bool isFull) { m_NotiMessage->SetActive(isFull); }

  void OnActiveLobby();
  void OnButtonClick();
  void OnClickCancelLobby() { OnClickCancel(); }

  FIELDS(BASE(ZarnBaseDialog), m_OpenBtn, m_StartBtn, m_CancelBtn, m_EffectParent, m_NotiMessage)
  using Self = VornLayerPartySetupButton;
  OPERATIONS(&Self::OnActiveLobby, &Self::OnButtonClick, &Self::OnClickCancelLobby)

 private:
  engine::Ref<engine::Object> TakeEffect(const char* name) const;
  void ShowState() const;

  engine::Ref<engine::Button> m_OpenBtn;
  engine::Ref<engine::Object> m_StartBtn;
  engine::Ref<engine::Object> m_CancelBtn;
  engine::Ref<engine::Object> m_EffectParent;
  engine::Ref<engine::Object> m_NotiMessage;
  engine::Ref<engine::Object> m_OnClickEffect;
  engine::Ref<engine::Object> m_PlayButtonEffect;
  engine::Ref<engine::Object> m_StartButtonEffect;
  bool m_IsHost = true;
  bool m_IsInLobby = false;
  bool m_IsFinding = false;
};

}  // namespace ui

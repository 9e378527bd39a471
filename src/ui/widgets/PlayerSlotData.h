#pragma once

#include <functional>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/actor/ZarnBaseActor.h"
#include "net/protocol/player/UserData.h"

namespace ui {

// A place in a party or custom room, either empty or with a player.
class PlayerSlotData : public engine::Component {
 public:
  engine::Ref<engine::Object> m_RootDisconnected;  // visible while it is empty
  engine::Ref<engine::Object> m_RootConnected;
  engine::Ref<engine::Object> m_KickBtnObj;
  engine::Ref<engine::Object> m_Host;
  engine::Ref<engine::Object> m_Ready;
  engine::Ref<engine::Button> m_InviteBtn;
  engine::Ref<engine::Button> m_KickBtn;
  engine::Ref<engine::Label> m_PlayerName;
  engine::Ref<engine::Label> m_PlayerLv;
  FIELDS(m_RootDisconnected, m_RootConnected, m_KickBtnObj, m_Host, m_Ready, m_InviteBtn, m_KickBtn,
         m_PlayerName, m_PlayerLv)

  engine::Ref<framework::ZarnBaseActor> ActorObject;  // avatar of the player
  bool IsEmpty = true;
  int32_t UserId = -1;
  bool IsSpawn = false;

  void FillPlayerToSlot(const net::UserData& user);
  void SetLevel(int32_t level);
  void Empty();
  void ActiveButton(bool active);
  void SetActiveKickBtn(bool isActive) { m_KickBtnObj->SetActive(isActive); }
  void SetActiveHost(bool isActive) { m_Host->SetActive(isActive); }
  // Both buttons also play their sound.
  void SetEventToInviteBtn(std::function<void()> action);
  // The action gets the id of the present player.
  void SetEventToKickBtn(std::function<void(int32_t)> action);
  void RemoveEventFromInviteBtn() { m_InviteBtn->OnClick.Clear(); }
  void RemoveEventFromKickBtn() { m_KickBtn->OnClick.Clear(); }
};

}  // namespace ui

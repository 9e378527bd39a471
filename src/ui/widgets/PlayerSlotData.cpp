/*
 * Switches a slot between its connected and disconnected views and keeps the user id that belongs
 * to them. FillPlayerToSlot and Empty are the two changes of state. Empty also hides the host,
 * kick and ready parts, and filling the slot does not bring them back, so they have to be shown
 * separately afterwards.
 */
#include "ui/widgets/PlayerSlotData.h"

#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "framework/sound/SoundManager.h"

namespace ui {

REGISTER_CLASS(PlayerSlotData, "Zarn.Vorn.Ui.PlayerSlotData");

namespace {

void PlayClick() {
  framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                     framework::UniversalSoundName::InteractInterface);
}

}  // namespace

void PlayerSlotData::FillPlayerToSlot(const net::UserData& user) {
  IsEmpty = false;
  UserId = user.UserId;
  m_PlayerName->Text = engine::SafeName(user.UserName);
  SetLevel(user.Level);
  m_RootDisconnected->SetActive(false);
  m_RootConnected->SetActive(true);
}

void PlayerSlotData::SetLevel(int32_t level) {
  m_PlayerLv->Text = engine::Format("Lv.{0}", level);
}

void PlayerSlotData::Empty() {
  IsEmpty = true;
  IsSpawn = false;
  ActorObject = nullptr;
  UserId = -1;
  m_RootDisconnected->SetActive(true);
  for (const auto& part : {m_RootConnected, m_Host, m_KickBtnObj, m_Ready}) part->SetActive(false);
}

void PlayerSlotData::ActiveButton(bool active) {
  m_KickBtn->IsInteractable = active;
  m_InviteBtn->IsInteractable = active;
}

void PlayerSlotData::SetEventToInviteBtn(std::function<void()> action) {
  m_InviteBtn->OnClick.Add(this, [action = std::move(action)] {
    action();
    PlayClick();
  });
}

void PlayerSlotData::SetEventToKickBtn(std::function<void(int32_t)> action) {
  m_KickBtn->OnClick.Add(this, [this, action = std::move(action)] {
    // UserId is read at the time of the click, not when the action is set, so the action stays
    // correct after another player has filled the slot.
    action(UserId);
    PlayClick();
  });
}

}  // namespace ui

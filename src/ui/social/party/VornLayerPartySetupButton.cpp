/*
 * Decides which of the buttons for opening the lobby, starting and cancelling is visible, and
 * which effects play. Each setter stores one flag and calls ShowState, which works everything out
 * anew from all three flags, so the setters may be called in any order. Effects play only after
 * Init has fetched them.
 */
#include "ui/social/party/VornLayerPartySetupButton.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/localize/LocalizeSystem.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "presentation/effects/ParticleEffectManager.h"

namespace ui {
namespace {

constexpr int32_t MaterialBackpackFull = 2030114;
// Position of the cancel button in the lobby. In the hall it sits at the origin.
constexpr engine::Vector2 BesideStart{-278, -20};

void SetPlaying(const engine::Ref<engine::Object>& effect, bool isPlaying) {
  // TakeEffect may have found no effect. The button then works without it.
  if (effect) effect->SetActive(isPlaying);
}

}  // namespace

REGISTER_CLASS(VornLayerPartySetupButton, "Zarn.Vorn.Layer.VornLayerPartySetupButton");

void VornLayerPartySetupButton::Init() {
  m_OnClickEffect = TakeEffect("P_UI_FindMatchButton_Click");
  m_PlayButtonEffect = TakeEffect("P_UI_FindMatchButton");
  m_StartButtonEffect = TakeEffect("P_UI_StartButton");
  ShowState();
}

void VornLayerPartySetupButton::SetPlayBtn(bool isHost) {
  m_IsHost = isHost;
  ShowState();
}

void VornLayerPartySetupButton::SetFindingBtn(bool isFinding) {
  m_IsFinding = isFinding;
  ShowState();
}

void VornLayerPartySetupButton::SetButtonInLobby(bool isInLobby) {
  m_IsInLobby = isInLobby;
  ShowState();
}

void VornLayerPartySetupButton::OnActiveLobby() {
  // A full backpack only causes a message. The lobby is opened in any case.
  OnClickPlay();
  if (economy::VornInventoryManager::I().IsFull(net::ItemGroupType::Material)) {
    OnMessage(data::ErrorMessageSystem::I().Get(MaterialBackpackFull));
  }
}

void VornLayerPartySetupButton::OnButtonClick() {
  // The start button is visible to members as well, so a tap by one of them is answered with the
  // reason.
  if (m_IsHost) return OnClickStart();
  OnMessage(data::LocalizeSystem::Get("ONLY_LEADER_STARTS", "Only party leader can start match."));
}

engine::Ref<engine::Object> VornLayerPartySetupButton::TakeEffect(const char* name) const {
  const auto effect = presentation::ParticleEffectManager::GetParticleEffectObject(
      presentation::ParticleEffectType::Effect, name, false);
  if (!effect) return nullptr;
  effect->SetParent(m_EffectParent, false);
  effect->SetLayer(m_EffectParent->Layer(), true);
  // Set after the parent, because a local position is relative to it.
  effect->SetLocalPosition({});
  return effect;
}

void VornLayerPartySetupButton::ShowState() const {
  // During a search the owner sees only the cancel button, in the hall and in the lobby. A member
  // sees the disabled open button in the hall and no button in the lobby.
  const bool canCancel = m_IsHost && m_IsFinding;
  const bool isNext = m_IsHost && !m_IsFinding;
  m_OpenBtn->IsInteractable = m_IsHost;
  m_OpenBtn->GetObject().SetActive(!m_IsInLobby && !canCancel);
  m_StartBtn->SetActive(m_IsInLobby && !m_IsFinding);
  m_CancelBtn->SetActive(canCancel);
  // Whoever goes on tapping "Start" does not cancel the search.
  engine::RectOf(*m_CancelBtn).SetAnchoredPosition(m_IsInLobby ? BesideStart : engine::Vector2());
  SetPlaying(m_PlayButtonEffect, isNext && !m_IsInLobby);
  SetPlaying(m_StartButtonEffect, isNext && m_IsInLobby);
  SetPlaying(m_OnClickEffect, isNext && m_IsInLobby);
}

}  // namespace ui

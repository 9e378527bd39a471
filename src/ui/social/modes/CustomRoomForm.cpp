/*
 * Turns the inputs for custom rooms into values. Joining and watching send the typed id and
 * password out through one callback, whereas the settings for a new room are read by the screen
 * through the getters when it needs them. The role list is built in OnCreate, and its order gives
 * the index its meaning.
 */
#include "ui/social/modes/CustomRoomForm.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/PlayerText.h"
#include "engine/text/Strings.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace ui {

using data::LocalizeSystem;

REGISTER_CLASS(CustomRoomForm, "Zarn.Vorn.Layer.CustomRoomForm");

void CustomRoomForm::Clear() {
  // Only texts are reset. Team size and role stay, so a caller that wants another size sets it
  // afterwards.
  for (const auto& field : {m_CustomRoomIdText, m_CustomPasswordText, m_CreateCustomPasswordText}) {
    field->Clear();
  }
  m_ErrorTex->Text.clear();
}

int32_t CustomRoomForm::TeamSize() const {
  const auto chosen =
      std::ranges::find_if(m_CustomTeamSizeToggles, [](const auto& each) { return each->IsOn(); });
  // The position of the first toggle that is on, counted from 1: if it is the third, the size is
  // 3.
  return int32_t(std::min(chosen + 1, m_CustomTeamSizeToggles.end()) -
                 m_CustomTeamSizeToggles.begin());
}

void CustomRoomForm::SetTeamSize(int32_t teamSize) {
  for (int32_t size = 1; const auto& toggle : m_CustomTeamSizeToggles) {
    // Size 2 switches on the second toggle. A size without a toggle sets them all to off.
    toggle->SetSilently(size++ == teamSize);
  }
}

std::string CustomRoomForm::NewPassword() const {
  return engine::CleanLine(m_CreateCustomPasswordText->Text());
}

net::EnterMode CustomRoomForm::Participation() const {
  // Index 0 is the observer because OnCreate adds that option first; change both together.
  return m_ParticipantTypeDropdown->Value() == 0 ? net::EnterMode::Observer
                                                 : net::EnterMode::Player;
}

std::string CustomRoomForm::ParticipationText() const {
  return m_ParticipantTypeDropdown->Chosen();
}

void CustomRoomForm::ShowNoPasswordError() {
  m_ErrorTex->Text = LocalizeSystem::Get("REQUIRED_PASSWORD");
}

void CustomRoomForm::OnCreate() {
  m_ParticipantTypeDropdown->ClearOptions();
  m_ParticipantTypeDropdown->AddOptions(
      {LocalizeSystem::Get("ROLE_OBSERVER"), LocalizeSystem::Get("ROLE_PLAYER")});
  m_ParticipantTypeDropdown->SetSilently(1);
  // Typing a new password removes the error from the last attempt.
  m_CreateCustomPasswordText->OnChange.Add(
      this, [this](const std::string&) { m_ErrorTex->Text.clear(); });
}

void CustomRoomForm::Join(net::EnterMode mode) {
  OnJoinCustomRoomRequested(engine::TryParseInt(m_CustomRoomIdText->Text()).value_or(-1),
                            engine::CleanLine(m_CustomPasswordText->Text()), mode);
}

}  // namespace ui

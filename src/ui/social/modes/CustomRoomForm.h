#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace engine {
class Dropdown;
class InputField;
class Label;
class Toggle;
}  // namespace engine

namespace ui {

// The input fields of the game-mode screen for joining and for creating a custom room.
class CustomRoomForm : public engine::Component {
 public:
  // Gets the room id, which is -1 if the text is not a number, and the password.
  engine::Callback<int32_t, const std::string&, net::EnterMode> OnJoinCustomRoomRequested;

  void Clear();
  void JoinCustomRoom() { Join(net::EnterMode::Player); }
  void WatchCustomRoom() { Join(net::EnterMode::Observer); }

  int32_t TeamSize() const;
  void SetTeamSize(int32_t teamSize);
  std::string NewPassword() const;
  // Whether the host plays or observes.
  net::EnterMode Participation() const;
  std::string ParticipationText() const;
  void ShowNoPasswordError();

  void OnCreate() override;

  FIELDS(m_CustomRoomIdText, m_CustomPasswordText, m_CustomTeamSizeToggles,
         m_ParticipantTypeDropdown, m_CreateCustomPasswordText, m_ErrorTex)
  OPERATIONS(&CustomRoomForm::JoinCustomRoom, &CustomRoomForm::WatchCustomRoom)

 private:
  void Join(net::EnterMode mode);

  engine::Ref<engine::InputField> m_CustomRoomIdText;
  engine::Ref<engine::InputField> m_CustomPasswordText;
  std::vector<engine::Ref<engine::Toggle>> m_CustomTeamSizeToggles;  // the first one is for size 1
  engine::Ref<engine::Dropdown> m_ParticipantTypeDropdown;
  engine::Ref<engine::InputField> m_CreateCustomPasswordText;
  engine::Ref<engine::Label> m_ErrorTex;
};

}  // namespace ui

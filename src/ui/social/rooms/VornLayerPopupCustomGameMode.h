#pragma once

#include <string>
#include <vector>

#include "ui/social/modes/VornLayerGameMode.h"

namespace engine {
class Image;
}  // namespace engine

namespace ui {

// Shows the settings of a new custom room, and asks whether to create it.
class VornLayerPopupCustomGameMode : public framework::ZarnBaseDialog {
 public:
  // Gets the password, whether the host observes, and the mode.
  engine::Callback<const std::string&, bool, const net::GameMode&> OnCreateCustomRoomRequested;

  // Also shows the pop-up.
  void SetUp(const CustomRoomPlan& plan);
  void OnClickCreateCustomRoom();
  void OnClickBack() { DialogHide(); }

  FIELDS(BASE(ZarnBaseDialog), m_MapImage, m_MapNameText, m_MapSizeText, m_EnterModeList,
         m_RoleTypeText, m_PasswordText)
  OPERATIONS(&VornLayerPopupCustomGameMode::OnClickCreateCustomRoom,
             &VornLayerPopupCustomGameMode::OnClickBack)

 private:
  engine::Ref<engine::Image> m_MapImage;
  engine::Ref<engine::Label> m_MapNameText;
  engine::Ref<engine::Label> m_MapSizeText;
  std::vector<engine::Ref<engine::Object>> m_EnterModeList;  // the first one is for teams of one
  engine::Ref<engine::Label> m_RoleTypeText;
  engine::Ref<engine::Label> m_PasswordText;
  CustomRoomPlan m_Plan;
};

}  // namespace ui

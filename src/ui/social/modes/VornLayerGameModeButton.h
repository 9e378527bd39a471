#pragma once

#include "ui/social/modes/VornLayerCustomGameModeButton.h"
#include "ui/widgets/Pictures.h"

namespace engine {
class Label;
}
namespace net {
struct GameMode;
}

namespace ui {

// Shows the present game mode above the play button. A tap opens the choice of modes.
class VornLayerGameModeButton : public VornLayerCustomGameModeButton {
 public:
  // None is ignored.
  void SetGameMode(const engine::Shared<net::GameMode>& gameMode);
  // Shows or hides the background of this button and the play button in the hall.
  void ActiveMainMenuBar(bool isActive);

  FIELDS(BASE(VornLayerCustomGameModeButton), m_MainMenuBar, m_MatchTypeText, m_Details,
         m_MapSizeText, m_MapNameText, m_TeamSizeImage, m_MapImage, TeamSizeSpriteList,
         MatchTypeSprite)

 private:
  engine::Ref<engine::Object> m_MainMenuBar;
  engine::Ref<engine::Label> m_MatchTypeText;
  engine::Ref<engine::Object> m_Details;  // contains team size, map size and map name
  engine::Ref<engine::Label> m_MapSizeText;
  engine::Ref<engine::Label> m_MapNameText;
  engine::Ref<engine::Image> m_TeamSizeImage;
  engine::Ref<engine::Image> m_MapImage;
  // The first sprites are for team size 1 and for the mode with id 1.
  Sprites TeamSizeSpriteList;
  Sprites MatchTypeSprite;
};

}  // namespace ui

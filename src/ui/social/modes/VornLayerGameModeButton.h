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

// Shows the game mode in force, above the play button, and opens the choice of another.
class VornLayerGameModeButton : public VornLayerCustomGameModeButton {
 public:
  // None changes nothing.
  void SetGameMode(const engine::Shared<net::GameMode>& gameMode);
  // The plate behind it and the play button in the hall view.
  void ActiveMainMenuBar(bool isActive);

  FIELDS(BASE(VornLayerCustomGameModeButton), m_MainMenuBar, m_MatchTypeText, m_Details,
         m_MapSizeText, m_MapNameText, m_TeamSizeImage, m_MapImage, TeamSizeSpriteList,
         MatchTypeSprite)

 private:
  engine::Ref<engine::Object> m_MainMenuBar;
  engine::Ref<engine::Label> m_MatchTypeText;
  engine::Ref<engine::Object> m_Details;  // holds team size, map size and map name
  engine::Ref<engine::Label> m_MapSizeText;
  engine::Ref<engine::Label> m_MapNameText;
  engine::Ref<engine::Image> m_TeamSizeImage;
  engine::Ref<engine::Image> m_MapImage;
  // The first sprites are those of team size 1 and of mode id 1.
  Sprites TeamSizeSpriteList;
  Sprites MatchTypeSprite;
};

}  // namespace ui

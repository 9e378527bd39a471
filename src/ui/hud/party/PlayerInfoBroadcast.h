#pragma once

#include <string>

#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "ui/hud/party/PartyMemberBar.h"

namespace engine {
class Button;
class Object;
class RawImage;
class Sprite;
}  // namespace engine

namespace ui {

// The bar of a team mate whom a dead player can watch.
class PlayerInfoBroadcast : public PartyMemberBar {
 public:
  engine::Ref<engine::Button> PlayerBar;

  void SetOrder(const engine::Shared<engine::Sprite>& sprite);
  void SetSelected(bool isSelected);
  void SetInfo(battle::CharacterRef actor) override;
  // Downloads the member's picture. The bar must be active. The default picture stays if the
  // download fails, or if the address is not a web address or the picture is too large.
  void DownloadImage();

  FIELDS(BASE(PartyMemberBar), PlayerBar, PlayerIconImage, m_Selected)

 private:
  void ShowBars() override;

  engine::Ref<engine::RawImage> PlayerIconImage;
  engine::Ref<engine::Object> m_Selected;
};

}  // namespace ui

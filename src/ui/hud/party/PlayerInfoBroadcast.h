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

// The bar of a team mate whom a fallen player can watch.
class PlayerInfoBroadcast : public PartyMemberBar {
 public:
  engine::Ref<engine::Button> PlayerBar;

  void SetOrder(const engine::Shared<engine::Sprite>& sprite);
  void SetSelected(bool isSelected);
  // Fetches the member's picture from the web; the bar must be active. Whatever fails, or is no
  // small picture at a web address, leaves the default.
  void DownloadImage();

  FIELDS(BASE(PartyMemberBar), PlayerBar, PlayerIconImage, m_Selected)

 private:
  engine::Ref<engine::RawImage> PlayerIconImage;
  engine::Ref<engine::Object> m_Selected;
};

}  // namespace ui

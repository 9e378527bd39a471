/*
 * Fills a friend's cell from plain values; the name is cleaned by SafeName, the login text is
 * shown as given, and the id is kept for the click's handler.
 */
#include "ui/social/friends/CellFriend.h"

#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "ui/widgets/IconProfile.h"

namespace ui {

REGISTER_CLASS(CellFriend, "Zarn.Vorn.Layer.CellFriend");

void CellFriend::Init(const std::string& name, int32_t id, int32_t gender, int32_t level,
                      const std::string& lastLogin) {
  UserId = id;
  UserName->Text = engine::SafeName(name);
  LevelText->Text = engine::Format("Lv.{0:n0}", level);
  LastLoginText->Text = lastLogin;
  IconProfile->Init({.indexGender = gender});
}

}  // namespace ui

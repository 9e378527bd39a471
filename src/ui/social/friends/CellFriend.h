/*
 * Declares a list cell that is filled by Init and passes a click on through OnClick.
 */
#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Label;
}

namespace ui {

class IconProfile;

// One friend in the small list for invitations.
class CellFriend : public engine::Component {
 public:
  engine::Ref<engine::Label> UserName;
  engine::Ref<engine::Label> LevelText;
  engine::Ref<engine::Label> LastLoginText;
  // The type needs its namespace here, because the member of the same name hides the class.
  engine::Ref<ui::IconProfile> IconProfile;
  int32_t UserId = 0;
  // Carries no arguments; UserId tells which friend was chosen.
  engine::Callback<> OnClick;

  void Init(const std::string& name, int32_t id, int32_t gender, int32_t level,
            const std::string& lastLogin);
  void Choose() { OnClick(); }

  FIELDS(UserName, LevelText, LastLoginText, IconProfile)
  OPERATIONS(&CellFriend::Choose)
};

}  // namespace ui

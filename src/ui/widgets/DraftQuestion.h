#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class InputField;
}

namespace ui {

// Asks before a text that the player has begun to write is thrown away. Place
// "Prefab/Ui/DraftQuestion" in front of everything else in the screen.
class DraftQuestion : public engine::Component {
 public:
  // Leaves at once if the field is empty, otherwise when the player agrees.
  void AskBefore(const engine::InputField& draft, engine::Callback<> leave);
  void ThrowAway();
  void GoOnWriting();

  FIELDS()
  OPERATIONS(&DraftQuestion::ThrowAway, &DraftQuestion::GoOnWriting)

 private:
  engine::Callback<> m_Leave;
};

}  // namespace ui

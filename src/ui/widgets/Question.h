#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Binding.h"
#include "engine/reflect/Fields.h"

namespace ui {

// Asks before something that cannot be taken back. Place "Prefab/Ui/Question" in front of
// everything else in the screen. It closes together with the screen.
class Question : public engine::Component {
 public:
  engine::BoundEvent<> OnAgree;

  void Ask();
  void Agree();
  void Close();

  void OnDisable() override { Close(); }

  FIELDS(OnAgree)
  OPERATIONS(&Question::Ask, &Question::Agree, &Question::Close)
};

}  // namespace ui

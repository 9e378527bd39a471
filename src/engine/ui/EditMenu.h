#pragma once

#include <string>

#include "engine/core/Ref.h"

namespace engine {

class InputField;
class Object;

// What the menu says, in the player's language.
struct EditWords {
  std::string Cut = "Cut";
  std::string Copy = "Copy";
  std::string Paste = "Paste";
  std::string SelectAll = "Select all";

  static EditWords& Current();
};

// Shows beside a field what can be done with its text. None where that is nothing.
Ref<Object> OpenEditMenu(InputField& field);

}  // namespace engine

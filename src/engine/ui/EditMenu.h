#pragma once

#include <string>

#include "engine/core/Ref.h"

namespace engine {

class InputField;
class Object;

// The texts of the menu in the player's language.
struct EditWords {
  std::string Cut = "Cut";
  std::string Copy = "Copy";
  std::string Paste = "Paste";
  std::string SelectAll = "Select all";

  static EditWords& Current();
};

// Opens a menu next to the field with the possible actions on its text. None if there are none.
Ref<Object> OpenEditMenu(InputField& field);

}  // namespace engine

#pragma once

#include <string>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/reflect/Shared.h"

namespace battle {
struct ActorLoad;
class VornActorBase;
}  // namespace battle
namespace data {
class VornActorBaseObject;
}
namespace engine {
class AnimatorController;
}
namespace net {
struct UserAppearance;
}

namespace presentation {

class LookCatalogue;

// The templates for the slots of a character. An empty name leaves the slot empty.
struct Outfit {
  std::string Body, Face, Hair, Tail;
  std::string HeadTop, HeadMid, HeadBot, Back, HandR, HandL, Cart;
  bool IsDisableUpperHair = false;
  bool IsDisableLowerHair = false;
  std::string DefaultBody;
  engine::Shared<engine::AnimatorController> Controller;

  // Starts with the clothes of the weapon's class.
  Outfit(const data::VornActorBaseObject& asset, const battle::ActorLoad& order);

  std::vector<std::string> Models() const;
  // The body must not wear anything yet.
  void PutOn(battle::VornActorBase& actor) const;
};

// Replaces parts by the player's own items when their assets are loaded. If an item is unknown,
// missing or of another kind, the part of the class is kept. Hats and tails are left out instead.
engine::Routine Personalise(engine::Shared<Outfit> outfit,
                            engine::Shared<net::UserAppearance> appearance, int32_t genderId,
                            LookCatalogue* catalogue);

}  // namespace presentation

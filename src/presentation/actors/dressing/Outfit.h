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

// The template for each slot of a character; an empty name leaves the slot bare.
struct Outfit {
  std::string Body, Face, Hair, Tail;
  std::string HeadTop, HeadMid, HeadBot, Back, HandR, HandL, Cart;
  bool IsDisableUpperHair = false;
  bool IsDisableLowerHair = false;
  std::string DefaultBody;
  engine::Shared<engine::AnimatorController> Controller;

  // What the weapon's class wears.
  Outfit(const data::VornActorBaseObject& asset, const battle::ActorLoad& order);

  std::vector<std::string> Models() const;
  // The body must wear nothing yet.
  void PutOn(battle::VornActorBase& actor) const;
};

// Puts a player's own things in place of the class's, as their assets arrive. An item that is
// unknown, of another kind or missing leaves the class's part; a hat or tail is then left off.
engine::Routine Personalise(engine::Shared<Outfit> outfit,
                            engine::Shared<net::UserAppearance> appearance, int32_t genderId,
                            LookCatalogue* catalogue);

}  // namespace presentation

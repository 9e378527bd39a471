#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"

namespace engine {
class Object;
class RectTransform;
}  // namespace engine

namespace framework {
class ZarnBaseDialog;
}  // namespace framework

namespace battleground {

// The states that can hide screens of the HUD. Several may apply at once.
enum HudState : uint32_t {
  Loading = 1 << 0,     // the character is not ready yet
  Sparring = 1 << 1,    // before the drop
  Playing = 1 << 2,     // the drop has begun
  Dropping = 1 << 3,    // the drop map or the warp is showing
  ZoneAtRest = 1 << 4,  // the safe zone neither counts down nor shrinks
  BackpackOpen = 1 << 5,
  ShopOpen = 1 << 6,
  CharacterInfoOpen = 1 << 7,
  FullMapOpen = 1 << 8,
  HudHidden = 1 << 9,  // the player has hidden it, or is moving the stick
  KnockedDown = 1 << 10,
  Dead = 1 << 11,
  Observing = 1 << 12,
  Ended = 1 << 13,
  Practising = 1 << 14,  // the player fights monsters alone, without map, party and items
  Relocating = 1 << 15,  // the player is moving the stick, which must not steer meanwhile
};

// The states in which nothing of the match is visible, and those in which the player has no
// character to control.
inline constexpr uint32_t OutOfMatch = Loading | Dropping | Ended;
inline constexpr uint32_t NotInControl = OutOfMatch | Dead | Observing;

// The states in which a window is open. Windows are in the middle of the display, and on some
// displays they reach its corners. Buttons that are drawn in front of windows must be hidden.
inline constexpr uint32_t WindowOpen = BackpackOpen | ShopOpen | CharacterInfoOpen | FullMapOpen;

// Decides which screens of the HUD are visible. Each screen lists the states that hide it, and
// shows again only when none of them applies.
class HudVisibility {
 public:
  engine::Event<> OnChanged;

  // Shows the screen whenever none of the states applies.
  void ShowUnless(framework::ZarnBaseDialog& screen, uint32_t states);
  // Hides the screen when one of the states begins. Its owner must show it again.
  void HideOn(framework::ZarnBaseDialog& screen, uint32_t states);

  // Moves the element by the offset while one of the states applies.
  void MoveOn(engine::Object& element, uint32_t states, engine::Vector2 offset);

  void Set(uint32_t states, bool holds);
  bool IsAny(uint32_t states) const { return (m_States & states) != 0; }

 private:
  struct Rule {
    engine::Ref<framework::ZarnBaseDialog> Screen;
    uint32_t HiddenBy = 0;
    bool ShowsByItself = false;
  };

  struct Move {
    engine::Ref<engine::RectTransform> Element;
    uint32_t States = 0;
    engine::Vector2 Home;
    engine::Vector2 Offset;
  };

  void Apply(const Rule& rule) const;

  std::vector<Rule> m_Rules;
  std::vector<Move> m_Moves;
  uint32_t m_States = Loading | Sparring | ZoneAtRest;
};

}  // namespace battleground

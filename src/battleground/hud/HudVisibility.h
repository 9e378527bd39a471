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

// What is going on that takes screens off the HUD. Several can hold at once.
enum HudState : uint32_t {
  Loading = 1 << 0,     // The character is not there yet.
  Sparring = 1 << 1,    // Before the drop.
  Playing = 1 << 2,     // The drop has begun.
  Dropping = 1 << 3,    // The drop map or the warp.
  ZoneAtRest = 1 << 4,  // The safe zone neither counts down nor shrinks.
  BackpackOpen = 1 << 5,
  ShopOpen = 1 << 6,
  CharacterInfoOpen = 1 << 7,
  FullMapOpen = 1 << 8,
  HudHidden = 1 << 9,  // The player hid it, or is moving the stick.
  KnockedDown = 1 << 10,
  Dead = 1 << 11,
  Observing = 1 << 12,
  Ended = 1 << 13,
  Practising = 1 << 14,  // The player fights monsters alone, without map, party and items.
};

// When nothing of the match is to be seen, and when the player has no character to steer.
inline constexpr uint32_t OutOfMatch = Loading | Dropping | Ended;
inline constexpr uint32_t NotInControl = OutOfMatch | Dead | Observing;

// Decides which screens of the HUD are shown. Each screen names the states that hide it, so the end
// of one state never brings back what another still hides.
class HudVisibility {
 public:
  engine::Event<> OnChanged;

  // The screen is shown whenever none of the states holds.
  void ShowUnless(framework::ZarnBaseDialog& screen, uint32_t states);
  // The screen is hidden when one of the states begins; its owner shows it.
  void HideOn(framework::ZarnBaseDialog& screen, uint32_t states);

  // The element gives way by so many units while one of the states holds.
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

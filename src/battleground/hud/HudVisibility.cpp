/*
 * Shows and hides screens, and shifts elements, by a bit mask of HUD states. Set changes the mask,
 * applies the stored rules and moves, and raises OnChanged last.
 */
#include "battleground/hud/HudVisibility.h"

#include <utility>

#include "engine/ui/RectTransform.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace battleground {

void HudVisibility::ShowUnless(framework::ZarnBaseDialog& screen, uint32_t states) {
  Apply(m_Rules.emplace_back(Rule{&screen, states, true}));
}

void HudVisibility::HideOn(framework::ZarnBaseDialog& screen, uint32_t states) {
  Apply(m_Rules.emplace_back(Rule{&screen, states, false}));
}

void HudVisibility::MoveOn(engine::Object& element, uint32_t states, engine::Vector2 offset) {
  engine::RectTransform& rect = engine::RectOf(element);
  // The present position becomes the home to return to, so the element must not be shifted yet.
  m_Moves.push_back({&rect, states, rect.AnchoredPosition(), offset});
}

void HudVisibility::Set(uint32_t states, bool holds) {
  const uint32_t next = holds ? m_States | states : m_States & ~states;
  // Returning when nothing changed ends the recursion. Apply reads m_States, so after a nested
  // call the outer loop goes on with the newest states.
  if (std::exchange(m_States, next) == next) return;
  // Hiding a screen may end one of its states, which calls this function again.
  for (const Rule& rule : m_Rules) Apply(rule);
  for (const Move& move : m_Moves) {
    if (move.Element)
      move.Element->SetAnchoredPosition(IsAny(move.States) ? move.Home + move.Offset : move.Home);
  }
  OnChanged();
}

void HudVisibility::Apply(const Rule& rule) const {
  if (!rule.Screen) return;
  const bool isHidden = IsAny(rule.HiddenBy);
  if (isHidden && rule.Screen->IsVisible()) rule.Screen->DialogHide();
  if (!isHidden && rule.ShowsByItself && !rule.Screen->IsVisible()) rule.Screen->DialogShow();
}

}  // namespace battleground

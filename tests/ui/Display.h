#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/device/Window.h"
#include "engine/text/Format.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Selectable.h"

namespace ui {

// What is wrong with a screen on the present display: controls that reach over its edge, or that
// something else covers. Ignores controls that the player has to scroll to, and those that fill the
// display behind a window.
inline std::vector<std::string> FindUnreachable(const engine::Object& screen) {
  const auto needsScrolling = [&](engine::Object& control, engine::Vector2 middle) {
    for (auto above = control.Parent(); above; above = above->Parent()) {
      if (above->GetComponent<engine::RectMask>() && !engine::RectOf(*above).Contains(middle)) {
        return true;
      }
    }
    return false;
  };
  std::vector<std::string> problems;
  const engine::Vector2 display = engine::Window::Current().Size();
  for (const auto& control : screen.GetComponentsInChildren<engine::Selectable>()) {
    engine::Object& element = control->GetObject();
    const auto corners = engine::RectOf(element).WorldCorners();
    const engine::Vector2 min = corners[0].XY(), max = corners[2].XY(), middle = (min + max) / 2;
    const bool isBackdrop = max.x - min.x >= display.x && max.y - min.y >= display.y;
    if (!control->CanInteract() || isBackdrop || needsScrolling(element, middle)) continue;
    if (min.x < -1 || min.y < -1 || max.x > display.x + 1 || max.y > display.y + 1) {
      problems.push_back(element.Path() + " reaches over the edge");
    }
    const auto hit = engine::Pointers::Current().FindHit(middle);
    if (hit && (hit->IsBelow(element) || element.IsBelow(*hit))) continue;
    problems.push_back(element.Path() + " is below " + (hit ? hit->Path() : "nothing"));
  }
  return problems;
}

// The places of the pictures and controls of a screen, in interface units from the middle of the
// display. They must be the same on displays of the same shape, however often the screen opens.
class Layout {
 public:
  explicit Layout(engine::Object& screen) {
    const engine::Vector2 middle = engine::Window::Current().Size() / 2;
    const float unit = engine::RectOf(screen).GetCanvas()->PixelsPerUnit();
    for (const auto& picture : screen.GetComponentsInChildren<engine::Image>()) {
      const auto corners = picture->GetRectTransform().WorldCorners();
      m_Elements.push_back({picture->GetObject().Path(), (corners[0].XY() - middle) / unit,
                            (corners[2].XY() - middle) / unit});
    }
  }

  // Describes an element that was not there before, or that is missing. Empty if there is none.
  std::string FindChange(const Layout& before) const {
    const std::string added = before.FindMissing(*this);
    return added.empty() ? FindMissing(before) : added;
  }

 private:
  struct Element {
    std::string Name;
    engine::Vector2 Min, Max;
  };

  // Returns the first element of the other layout that has no counterpart here.
  std::string FindMissing(const Layout& other) const {
    constexpr float Tolerance = 3;  // the widths of letters are rounded to pixels
    for (const Element& element : other.m_Elements) {
      const bool isHere = std::ranges::any_of(m_Elements, [&](const Element& own) {
        return Distance(own.Min, element.Min) < Tolerance &&
               Distance(own.Max, element.Max) < Tolerance;
      });
      if (isHere) continue;
      return engine::Format("{0} at ({1:F0},{2:F0})-({3:F0},{4:F0})", element.Name, element.Min.x,
                            element.Min.y, element.Max.x, element.Max.y);
    }
    return "";
  }

  std::vector<Element> m_Elements;
};

}  // namespace ui

/*
 * Turns the attributes of a template into the values of a RectTransform. PlaceRect reads them one
 * after the other and stops at the first that it cannot understand, while those before it stay
 * applied. The order matters: the anchor also sets the pivot, the margin depends on both, and
 * later attributes replace what earlier ones have set.
 */
#include "engine/ui/RectText.h"

#include <optional>

#include "engine/content/ValueText.h"
#include "engine/math/Alignment.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "engine/ui/RectTransform.h"

namespace engine {
namespace {

struct Anchors {
  Vector2 Min, Max;
  Vector2 Pivot() const { return (Min + Max) / 2; }
};

// The text must have exactly as many numbers as the type.
template <class T>
std::optional<T> Read(std::string_view text) {
  T value;
  return ReadValueText(TypeOf<T>(), &value, text) ? std::optional(value) : std::nullopt;
}

std::optional<Anchors> ReadAnchors(std::string_view text) {
  // Four numbers are the two corners, the lower left one first. Words fail here and are tried
  // below.
  if (const auto corners = Read<Vector4>(text)) {
    return Anchors{{corners->x, corners->y}, {corners->z, corners->w}};
  }
  if (text == "stretch") return Anchors{{0, 0}, {1, 1}};
  if (text == "stretch-x") return Anchors{{0, 0.5f}, {1, 0.5f}};
  if (text == "stretch-y") return Anchors{{0.5f, 0}, {0.5f, 1}};
  const bool isStretched = text.starts_with("stretch-");
  if (isStretched) text.remove_prefix(8);
  // The dashes are dropped to match the names of the enum, so "bottom-right" is looked up as
  // "bottomright". A plain number is refused.
  const auto place = ParseEnum<Alignment>(Replace(text, "-", ""));
  if (!place || TryParseInt(text)) return std::nullopt;
  const Vector2 point = PointOf(*place);
  Anchors anchors{point, point};
  if (!isStretched) return anchors;
  // Stretched along the named side.
  if (point.x == 0.5f && point.y != 0.5f) {
    anchors.Min.x = 0;
    anchors.Max.x = 1;
  } else if (point.y == 0.5f && point.x != 0.5f) {
    anchors.Min.y = 0;
    anchors.Max.y = 1;
  } else {
    return std::nullopt;
  }
  return anchors;
}

// Reads the anchors and the pivot of the rectangle, so these must be set before.
bool ApplyMargin(RectTransform& rect, std::string_view text) {
  std::optional<Vector4> margin = Read<Vector4>(text);
  if (const auto one = Read<float>(text)) margin = Vector4(*one, *one, *one, *one);
  if (!margin) return false;
  const auto [left, top, right, bottom] = *margin;
  const Vector2 min = rect.AnchorMin(), max = rect.AnchorMax(), pivot = rect.Pivot();
  Vector2 position = rect.AnchoredPosition(), delta = rect.SizeDelta();
  // On a stretched axis the margins give the size too. In a parent 400 wide with anchors 0 and 1,
  // left 10, right 30 and pivot 0.5 give a delta of -40 and a position of -10, so the element
  // reaches from 10 to 370.
  if (min.x != max.x) {
    delta.x = -left - right;
    position.x = left + delta.x * pivot.x;
  } else if (min.x != 0.5f) {
    position.x = min.x < 0.5f ? left : -right;
  }
  if (min.y != max.y) {
    delta.y = -top - bottom;
    position.y = bottom + delta.y * pivot.y;
  } else if (min.y != 0.5f) {
    position.y = min.y < 0.5f ? bottom : -top;
  }
  rect.SetSizeDelta(delta);
  rect.SetAnchoredPosition(position);
  return true;
}

}  // namespace

bool RectText::IsEmpty() const {
  return Anchor.empty() && Pivot.empty() && Size.empty() && Width.empty() && Height.empty() &&
         At.empty() && Margin.empty();
}

std::string PlaceRect(Object& object, const RectText& text) {
  const auto wrong = [](std::string_view name, std::string_view value) {
    return std::string(name) + "=\"" + std::string(value) + "\" cannot be understood";
  };
  // Must be found out before RectOf, which adds a rectangle.
  const bool isNew = FindRect(object) == nullptr;
  const bool isBelowElement = object.Parent() && FindRect(*object.Parent()) != nullptr;
  // Such an object is not made an interface element just because it is in a template.
  if (isNew && text.IsEmpty() && !isBelowElement) return "";
  RectTransform& rect = RectOf(object);
  const bool hasSize = !text.Size.empty() || !text.Width.empty() || !text.Height.empty();
  // RectOf makes a new rectangle cover its parent. With a size or place but no anchor, it is to be
  // 100 by 100 in the centre instead.
  if (isNew && (hasSize || !text.At.empty())) {
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetSizeDelta({100, 100});
  }
  if (!text.Anchor.empty()) {
    const auto anchors = ReadAnchors(text.Anchor);
    if (!anchors) return wrong("anchor", text.Anchor);
    rect.SetAnchors(anchors->Min, anchors->Max);
    rect.SetPivot(anchors->Pivot());
    // A new element fills the span between its anchors on a stretched axis and is 100 long on the
    // other. One that had a rectangle before keeps its SizeDelta.
    if (isNew) {
      const Vector2 spanned = anchors->Max - anchors->Min;
      rect.SetSizeDelta({spanned.x > 0 ? 0.0f : 100, spanned.y > 0 ? 0.0f : 100});
    }
  }
  if (!text.Pivot.empty()) {
    const auto pivot = Read<Vector2>(text.Pivot);
    if (!pivot) return wrong("pivot", text.Pivot);
    rect.SetPivot(*pivot);
  }
  if (!text.Size.empty()) {
    const auto size = Read<Vector2>(text.Size);
    if (!size) return wrong("size", text.Size);
    rect.SetSizeDelta(*size);
  }
  // Replaces only the x of the size, so width and height can each correct one side of it.
  if (!text.Width.empty()) {
    const auto width = Read<float>(text.Width);
    if (!width) return wrong("width", text.Width);
    rect.SetSizeDelta({*width, rect.SizeDelta().y});
  }
  if (!text.Height.empty()) {
    const auto height = Read<float>(text.Height);
    if (!height) return wrong("height", text.Height);
    rect.SetSizeDelta({rect.SizeDelta().x, *height});
  }
  if (!text.Margin.empty() && !ApplyMargin(rect, text.Margin)) return wrong("margin", text.Margin);
  // Comes last, so it replaces the position that a margin has given.
  if (!text.At.empty()) {
    const auto at = Read<Vector2>(text.At);
    if (!at) return wrong("at", text.At);
    rect.SetAnchoredPosition(*at);
  }
  return "";
}

}  // namespace engine

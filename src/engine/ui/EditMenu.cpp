/*
 * Builds a row of buttons for the editing actions that are possible at the moment. OpenEditMenu
 * goes through a table of conditions, captions and methods, adds a button for each offered entry
 * while summing up the widths, and then places the finished menu by its total size.
 */
#include "engine/ui/EditMenu.h"

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/WidgetParts.h"

namespace engine {
namespace {

constexpr float Height = 64;
constexpr float Edge = 12;
constexpr int FrontOrder = 1000;

// Places the menu above the field or, if there is no room, below it, and always on the screen.
void Place(RectTransform& menu, Vector2 size) {
  const Vector2 screen = Window::Current().Size();
  menu.SetAnchors({0.5f, 1}, {0.5f, 1});
  menu.SetPivot({0.5f, 0});
  menu.SetSizeDelta(size);
  menu.SetAnchoredPosition({0, Edge});
  const auto corners = menu.WorldCorners();
  if (corners[2].y > screen.y) {
    menu.SetAnchors({0.5f, 0}, {0.5f, 0});
    menu.SetPivot({0.5f, 1});
    menu.SetAnchoredPosition({0, -Edge});
  }
  // Positive moves right, negative left: a left edge at -30 gives 30. At a scale of 2 pixels per
  // unit, that is a shift of 15 units.
  const float excess = std::max(-corners[0].x, 0.0f) - std::max(corners[2].x - screen.x, 0.0f);
  const float scale = (corners[2].x - corners[0].x) / menu.Width();
  menu.SetAnchoredPosition(menu.AnchoredPosition() + Vector2(excess / scale, 0));
}

}  // namespace

EditWords& EditWords::Current() {
  return Local<EditWords>();
}

Ref<Object> OpenEditMenu(InputField& field) {
  const EditWords& words = EditWords::Current();
  const struct {
    bool IsOffered;
    const std::string& Caption;
    void (InputField::*Call)();
  } entries[] = {
      {field.CanCopy(), words.Cut, &InputField::Cut},
      {field.CanCopy(), words.Copy, &InputField::Copy},
      {!Device::Clipboard().empty(), words.Paste, &InputField::Paste},
      {field.SelectedText() != field.Text(), words.SelectAll, &InputField::SelectAll},
  };
  RectTransform& menu = AddPart(field.GetObject(), "Menu");
  menu.GetObject().AddComponent<Canvas>()->SortingOrder = FrontOrder;
  AddShape(menu.GetObject(), "ButtonPale");
  float width = Edge;
  for (const auto& entry : entries) {
    if (!entry.IsOffered) continue;
    RectTransform& part = AddPart(menu.GetObject(), entry.Caption);
    part.GetObject().AddComponent<Image>()->Color = Color::Clear;
    Label& label = AddLabel(part.GetObject(), "Caption", entry.Caption);
    const float wanted = label.MeasureWidth(entry.Caption) + Edge * 3;
    part.SetAnchors({0, 0}, {0, 1});
    part.SetOffsetMin({width, 6});  // above the lower rim of the shape
    part.SetOffsetMax({width + wanted, 0});
    width += wanted;
    // The method pointer is copied because the table ends with this function. The menu closes
    // before the action; after selecting all it opens again, since other entries may now be
    // possible.
    part.GetObject().AddComponent<Button>()->OnClick.Add(&field, [&field, call = entry.Call] {
      field.CloseMenu();
      (field.*call)();
      if (call == &InputField::SelectAll) field.OpenMenu();
    });
  }
  // The width still has its starting value, so no entry was offered.
  if (width == Edge) {
    menu.GetObject().Destroy();
    return nullptr;
  }
  Place(menu, {width + Edge, Height});
  return &menu.GetObject();
}

}  // namespace engine

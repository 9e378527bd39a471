/*
 * Builds a makeshift screen from the reflected fields and operations of a component class. StandIn
 * is registered as template maker, finds the class by the last part of a path and calls
 * BuildPlainScreen. That creates the window with a scrolling list, and Builder fills it: buttons
 * for the operations, then elements for the members. Every element made for an empty reference is
 * also written into that member, so the screen's own code finds its widgets connected. Records,
 * lists and game widgets are searched in turn, down to MaxDepth.
 */
#include "engine/ui/PlainScreen.h"

#include <cctype>

#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Layers.h"
#include "engine/reflect/Class.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Slider.h"
#include "engine/ui/StackLayout.h"
#include "engine/ui/Theme.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/WidgetParts.h"

namespace engine {
namespace {

constexpr float Width = 300;
constexpr float Height = 400;
constexpr float RowHeight = 38;
constexpr float FontSize = 16;
constexpr int MaxDepth = 3;      // of nested widgets
constexpr int ListElements = 4;  // for a list that can be of any length

// Lets the player drag its element.
class DragMover : public Component {
 public:
  void OnDrag(PointerEvent& event) override {
    // Adds the way since the last drag event, so no starting point has to be kept.
    GetObject().SetPosition(GetObject().Position() + Vector3(event.Delta.x, event.Delta.y, 0));
  }
  FIELDS()
};
REGISTER_CLASS(DragMover, "Engine.DragMover");

// For example "Confirm Button" for "m_ConfirmButton".
std::string Readable(std::string_view name) {
  if (name.starts_with("m_")) name.remove_prefix(2);
  std::string text;
  for (std::size_t i = 0; i < name.size(); ++i) {
    // Only a capital after something other than a capital starts a word: "PlayerHPBar" becomes
    // "Player HPBar".
    const bool isWord = i > 0 && std::isupper(name[i]) && !std::isupper(name[i - 1]);
    if (isWord) text += ' ';
    text += name[i];
  }
  return text;
}

Label& AddSmallLabel(Object& parent, std::string name, std::string text) {
  Label& label = AddLabel(parent, std::move(name), std::move(text));
  label.FontSize = FontSize;
  label.Alignment = Alignment::Left;
  label.Overflow = TextOverflow::Ellipsis;
  label.Wraps = false;
  return label;
}

Object& AddRow(Object& list, std::string name, float height) {
  Object& row = AddPart(list, std::move(name)).GetObject();
  row.AddComponent<LayoutElement>()->PreferredHeight = height;
  return row;
}

void StackRows(Object& list, float spacing) {
  const Ref<ColumnLayout> rows = list.AddComponent<ColumnLayout>();
  rows->Spacing = spacing;
  rows->ControlsWidth = rows->ControlsHeight = true;
}

// The class itself or, if it is abstract, the first class that derives from it.
const Class* Concrete(const ValueType& reference) {
  const Class* type = reference.GetClass();
  if (type != nullptr && !type->IsAbstract()) return type;
  // Also reached if the reference has no class of its own. If nothing below it is concrete either,
  // the result is null and the member stays empty.
  for (const Class* below : Class::Below(*reference.Type)) {
    if (!below->IsAbstract()) return below;
  }
  return nullptr;
}

// Creates an element for every reference among the members.
class Builder {
 public:
  // `record` must be the start of an object of exactly this type, because each field finds its
  // value relative to it.
  void AddMembers(const Class& type, void* record, Object& list, int depth) {
    for (const Field& field : type.Fields().Fields) {
      AddMember(*field.Type, field.In(record), std::string(field.Name), list, depth);
    }
  }

  void AddOperations(const Class& type, Component& screen, Object& list) {
    for (const Operation& operation : type.Operations().Operations) {
      const ValueType* argument = operation.Argument;
      // A button can only pass a value that New can make. Operations that take a reference, or a
      // type without New, therefore get no button.
      const bool needsThing = argument != nullptr &&
                              (argument->Kind == ValueKind::Reference || argument->New == nullptr);
      if (needsThing) continue;
      Object& row = AddRow(list, std::string(operation.Name), RowHeight);
      AddShape(row, "ButtonPale");
      AddSmallLabel(row, "Text", Readable(operation.Name)).Alignment = Alignment::Center;
      // The button calls the operation on the screen's component, with a newly made value if the
      // operation takes an argument.
      row.AddComponent<Button>()->OnClick.Bindings.push_back(
          {&screen, &operation, argument != nullptr ? argument->New() : nullptr});
    }
  }

 private:
  void AddMember(const ValueType& type, void* value, const std::string& name, Object& list,
                 int depth) {
    // References that are already set are left alone, and so are values of other kinds, such as
    // numbers. There is no test of the depth here, because AddGameWidget makes it before it goes
    // deeper.
    if (type.Kind == ValueKind::Reference && type.IsNone(value)) {
      if (Tracked* made = AddElement(type, name, list, depth)) type.SetReference(value, made);
    } else if (type.Kind == ValueKind::Record && type.GetClass() != nullptr && depth < MaxDepth) {
      // A record gets no frame of its own: its members go into the same list.
      AddMembers(*type.GetClass(), value, list, depth + 1);
    } else if (type.Kind == ValueKind::List && type.Count(value) == 0 && depth < MaxDepth) {
      AddList(type, value, name, list, depth);
    }
  }

  void AddList(const ValueType& type, void* value, const std::string& name, Object& list,
               int depth) {
    const ValueKind kind = type.Element().Kind;
    // Elements of other kinds would show nothing, so such a list stays empty.
    if (kind != ValueKind::Reference && kind != ValueKind::Record) return;
    type.Make(value);
    for (int i = 0; i < ListElements; ++i) {
      void* element = type.Append(value);
      if (element == nullptr) return;
      // Each element is filled before the next Append, so its address is not needed any more if
      // the list moves its elements as it grows. For "m_Slots" the names are "m_Slots 0" to
      // "m_Slots 3", shown as "Slots 0" to "Slots 3".
      AddMember(type.Element(), element, name + " " + std::to_string(i), list, depth + 1);
    }
  }

  Tracked* AddElement(const ValueType& reference, const std::string& name, Object& list,
                      int depth) {
    // A reference to a plain object gets a row with its name, and the row itself becomes the
    // value.
    if (*reference.Type == typeid(Object)) {
      Object& row = AddRow(list, name, RowHeight);
      AddShape(row, "Item");
      AddSmallLabel(row, "Text", Readable(name)).GetRectTransform().SetOffsetMin({8, 0});
      return &row;
    }
    const Class* type = Concrete(reference);
    // References to things that are not components, such as assets, stay empty.
    if (type == nullptr || !type->IsA<Component>()) return nullptr;
    // The prefix of the registered name tells the engine's widgets from those of the game.
    if (type->FullName().starts_with("Engine.")) return AddWidget(*type, name, list);
    return AddGameWidget(*type, name, list, depth);
  }

  // Adds one of the engine's widgets, which need no further elements.
  Tracked* AddWidget(const Class& type, const std::string& name, Object& list) {
    const bool isSeen = type.IsA<Graphic>() || type.IsA<Selectable>() || type.IsA<ScrollRect>() ||
                        type.IsA<RectTransform>();
    // A component that shows nothing still needs an object to be on. Its row has no height and is
    // left out of the layout.
    if (!isSeen) {
      Object& hidden = AddRow(list, name, 0);
      hidden.GetComponent<LayoutElement>()->IgnoresLayout = true;
      return hidden.AddComponent(type).Get();
    }
    const std::string text = Readable(name);
    if (type.IsA<Label>()) {
      Object& row = AddRow(list, name, RowHeight * 0.7f);
      const Ref<Label> label = row.AddComponent(type).As<Label>();
      label->Text = text;
      label->FontSize = FontSize;
      label->Alignment = Alignment::Left;
      return label.Get();
    }
    if (type.IsA<Button>() || type.IsA<Toggle>()) {
      Object& row = AddRow(list, name, RowHeight);
      // Adds the class that the member asks for, which may be derived from Button or Toggle. Only
      // the matching cast below succeeds.
      const Ref<Component> control = row.AddComponent(type);
      if (const Ref<Button> button = control.As<Button>()) button->Caption = text;
      if (const Ref<Toggle> toggle = control.As<Toggle>()) toggle->Caption = text;
      return control.Get();
    }
    // A row already has a RectTransform, so that one is returned instead of adding another.
    if (type.IsA<RectTransform>()) return FindRect(AddRow(list, name, RowHeight));
    if (type.IsA<ScrollRect>()) {
      return &AddScrollView(AddRow(list, name, RowHeight * 3));
    }
    // The name is next to the widget.
    Object& row = AddRow(list, name + " row", RowHeight + 4);
    // The name takes the left 40 percent of the row, and the widget starts at 42 percent.
    AddSmallLabel(row, "Text", text).GetRectTransform().SetAnchorMax({0.4f, 1});
    RectTransform& place = AddPart(row, name);
    place.SetAnchorMin({0.42f, 0});
    const Ref<Component> control = place.GetObject().AddComponent(type);
    if (const Ref<Image> image = control.As<Image>()) {
      image->Shape = "Well";
      image->KeepsAspect = true;
    }
    return control.Get();
  }

  // Adds a widget of the game: a frame with the elements for its own members, and a button.
  Tracked* AddGameWidget(const Class& type, const std::string& name, Object& list, int depth) {
    Object& frame = AddPart(list, name).GetObject();
    AddShape(frame, "Item");
    const bool isButton = type.ShortName().find("Button") != std::string_view::npos;
    // A class with "Button" in its name that cannot be pressed by itself gets a Button beside it.
    // This one is already on the frame when the widget is added.
    if (isButton && !type.IsA<Selectable>()) frame.AddComponent<Button>();
    StackRows(frame, 2);
    frame.GetComponent<ColumnLayout>()->Padding = {8, 4, 8, 4};
    AddSmallLabel(AddRow(frame, "Name", RowHeight * 0.7f), "Text", Readable(name)).IsBold = true;
    const Ref<Component> widget = frame.AddComponent(type);
    // The limit ends the recursion for a class that refers to itself: frames are made at depths 0,
    // 1, 2 and 3, and the last one gets no members.
    if (widget && depth < MaxDepth) {
      // The cast to void* gives the address of the complete object, which AddMembers needs. A
      // pointer to the Component base could point elsewhere inside it.
      AddMembers(type, dynamic_cast<void*>(widget.Get()), frame, depth + 1);
    }
    return widget.Get();
  }

 public:
  static ScrollRect& AddScrollView(Object& place) {
    ScrollRect& view = *place.AddComponent<ScrollRect>();
    RectTransform& content = AddPart(place, "Content");
    // The content hangs from the upper edge and is as wide as the view. The fitter only sets its
    // height, so the list grows downwards with its rows.
    content.SetAnchors({0, 1}, {1, 1});
    content.SetPivot({0.5f, 1});
    StackRows(content.GetObject(), 4);
    content.GetObject().AddComponent<ContentSizeFitter>()->FitsWidth = false;
    view.Content = &content;
    return view;
  }
};

// The positions of several plain screens, so that they do not cover each other.
struct Cascade {
  int Count = 0;
  Vector2 Next() {
    const int place = Count++;
    // Four windows side by side, 310 apart, then a new row 50 lower. Window 0 is at (12, -12),
    // window 4 at (12, -62), and window 24 is at the first place again.
    return {12 + float(place % 4) * (Width + 10), -12 - float(place / 4 % 6) * 50};
  }
};

// Creates the template for a path without a file. The last part of the path must be the name of the
// screen's class.
Ref<Object> StandIn(std::string_view path) {
  // Without a slash, rfind returns npos, and adding 1 makes it 0, so the whole path is taken as
  // the name.
  const Class* screen = Class::Find(path.substr(path.rfind('/') + 1));
  const bool isComponent = screen != nullptr && screen->IsA<Component>() && !screen->IsAbstract();
  return isComponent ? BuildPlainScreen(*screen) : nullptr;
}

// The initializer matters here, not the value: it registers StandIn when the program's static
// variables are set up.
const bool isSet = SetTemplateMaker(&StandIn);

}  // namespace

Ref<Object> BuildPlainScreen(const Class& screen) {
  const std::string name(screen.ShortName());
  const Ref<Object> root = Object::CreateTemplate(name);
  root->SetLayer(LayerIndex("UI"));
  RectOf(*root);
  const Ref<Component> component = root->AddComponent(screen);
  if (!component) {
    // A screen without its component is of no use, so the half-made template is removed at once.
    root->DestroyNow();
    return nullptr;
  }
  RectTransform& window = AddPart(*root, "Plain Window");
  window.SetAnchors({0, 1}, {0, 1});
  window.SetPivot({0, 1});
  window.SetSize({Width, Height});
  // The counter outlives this call, so the next screen gets the next place.
  window.SetAnchoredPosition(Local<Cascade>().Next());
  AddShape(window.GetObject(), "Panel");
  window.GetObject().AddComponent<DragMover>();
  Label& title = AddSmallLabel(window.GetObject(), "Title", Readable(name));
  title.IsBold = true;
  title.GetRectTransform().SetAnchors({0, 1}, {1, 1});
  title.GetRectTransform().SetPivot({0.5f, 1});
  // Leaves 14 free on each side of the title.
  title.GetRectTransform().SetSizeDelta({-28, 36});

  RectTransform& place = AddPart(window.GetObject(), "List");
  place.SetOffsetMin({10, 10});
  // The 38 at the top leave room for the title, which is 36 high.
  place.SetOffsetMax({-10, -38});
  Object& list = Builder::AddScrollView(place.GetObject()).Content->GetObject();
  Builder builder;
  // The operations come first, so their buttons stand above the elements of the members.
  builder.AddOperations(screen, *component, list);
  builder.AddMembers(screen, dynamic_cast<void*>(component.Get()), list, 0);
  return root;
}

}  // namespace engine

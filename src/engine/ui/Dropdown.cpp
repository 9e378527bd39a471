/*
 * Builds a field with a caption and an arrow, and a list that exists only while it is open.
 * Opening copies the inactive template, fills in one item per option and puts an invisible
 * full-canvas button behind the list. A tap on an item goes through Choose, which closes the list
 * and then sets the value; a tap elsewhere, the back key or disabling only closes it. Whatever
 * changes the options or the value also refreshes the caption.
 */
#include "engine/ui/Dropdown.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Polyline.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/StackLayout.h"
#include "engine/ui/Theme.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/WidgetParts.h"

namespace engine {

REGISTER_CLASS(Dropdown, "Engine.Dropdown");

namespace {

constexpr float ItemHeight = 56;
constexpr float MostHeight = ItemHeight * 5.5f;
constexpr float Edge = 8;
constexpr int FrontOrder = 1000;

}  // namespace

// Builds the default look only if the object has no graphic yet, and the template only if none was
// assigned. A negative stored value becomes 0 here, while one beyond the options stays and gives
// an empty caption through Chosen.
void Dropdown::OnCreate() {
  if (!HasGraphic(GetObject())) {
    AddShape(GetObject(), "Field");
    Caption = &AddLabel(GetObject(), "Caption", "");
    Caption->Alignment = Alignment::Left;
    Caption->Overflow = TextOverflow::Ellipsis;
    Caption->Wraps = false;
    Caption->GetRectTransform().SetOffsetMin({18, 0});
    Caption->GetRectTransform().SetOffsetMax({-48, 0});
    Polyline& arrow = AddArrow(GetObject(), "Arrow", 20);
    arrow.Color = Theme::Current().FaintText;
    arrow.GetRectTransform().SetAnchors({1, 0.5f}, {1, 0.5f});
    arrow.GetRectTransform().SetAnchoredPosition({-28, 0});
  }
  if (!Template) BuildTemplate();
  m_Value = std::max(m_Value, 0);
  ShowCaption();
}

void Dropdown::BuildTemplate() {
  Template = Object::Create("Template");
  // Made inactive before it gets its parent, so that the template itself doesn't show up below the
  // field.
  Template->SetActive(false);
  Template->SetParent(&GetObject(), false);
  Template->SetLayer(GetObject().Layer());
  RectTransform& rect = RectOf(*Template);
  // Anchored to the field's lower edge with the pivot at its own top, so the list hangs 4 units
  // below the field and is as wide as it.
  rect.SetAnchors({0, 0}, {1, 0});
  rect.SetPivot({0.5f, 1});
  rect.SetAnchoredPosition({0, -4});
  AddShape(*Template, "Panel");
  RectTransform& view = AddPart(*Template, "View");
  view.SetSizeDelta({-Edge * 2, -Edge * 2});
  const Ref<ScrollRect> scroll = view.GetObject().AddComponent<ScrollRect>();
  RectTransform& content = AddPart(view.GetObject(), "Content");
  content.SetAnchors({0, 1}, {1, 1});
  content.SetPivot({0.5f, 1});
  scroll->Content = &content;
  content.GetObject().AddComponent<ColumnLayout>()->ControlsWidth = true;
  content.GetObject().AddComponent<ContentSizeFitter>()->FitsWidth = false;

  RectTransform& item = AddPart(content.GetObject(), "Item");
  item.SetAnchors({0, 1}, {1, 1});
  item.SetHeight(ItemHeight);
  AddShape(item.GetObject(), "Item");
  const Ref<Toggle> toggle = item.GetObject().AddComponent<Toggle>();
  toggle->Mark = &AddPart(item.GetObject(), "Chosen").GetObject();
  AddShape(*toggle->Mark, "ItemChosen").TakesTouches = false;
  Label& label = AddLabel(item.GetObject(), "Text", "");
  label.Alignment = Alignment::Left;
  label.Overflow = TextOverflow::Ellipsis;
  label.GetRectTransform().SetSizeDelta({-24, 0});
}

void Dropdown::OnDisable() {
  Selectable::OnDisable();
  Close();
}

void Dropdown::OnUpdate() {
  // The back key is taken only while the list is open; otherwise it is left for others.
  if (IsOpen() && TakeBackKey()) Close();
}

void Dropdown::AddOptions(const std::vector<std::string>& options) {
  m_Options.insert(m_Options.end(), options.begin(), options.end());
  ShowCaption();
}

void Dropdown::ClearOptions() {
  m_Options.clear();
  m_Value = 0;
  ShowCaption();
}

std::string Dropdown::Chosen() const {
  return m_Value < int(m_Options.size()) ? m_Options[std::size_t(m_Value)] : std::string();
}

void Dropdown::Set(int value, bool tells) {
  // With three options, 7 becomes 2. Without options the upper limit is held at 0, so the range
  // stays valid and the value is 0.
  value = Clamp(value, 0, std::max(int(m_Options.size()) - 1, 0));
  // Choosing the present option again is no change, so OnChange isn't called for it.
  if (value == m_Value) return;
  m_Value = value;
  ShowCaption();
  if (tells) OnChange(value);
}

void Dropdown::ShowCaption() {
  if (Caption) Caption->Text = Chosen();
}

void Dropdown::OnPointerClick(PointerEvent&) {
  if (!CanInteract()) return;
  if (IsOpen()) {
    Close();
    return;
  }
  Open();
  OnClick();
}

void Dropdown::Open() {
  if (IsOpen() || !Template) return;
  // An invisible element in front of everything else, so that a tap outside of the list closes it.
  const Ref<Canvas> canvas = RectOf(GetObject()).GetCanvas();
  if (canvas) {
    m_Backdrop = &AddPart(canvas->GetObject(), "Dropdown Backdrop").GetObject();
    m_Backdrop->AddComponent<Canvas>()->SortingOrder = FrontOrder;
    m_Backdrop->AddComponent<Image>()->Color = Color::Clear;
    const Ref<Button> outside = m_Backdrop->AddComponent<Button>();
    outside->Transition = Button::Answer::None;
    outside->OnClick.Add(this, &Dropdown::Close);
  }
  // The copy stays inactive until its items, height and sorting order are set.
  m_List = Object::CopyInactive(Template, &GetObject());
  m_List->SetName("Dropdown List");
  const Ref<Toggle> item = m_List->GetComponentInChildren<Toggle>(true);
  if (item) {
    const Ref<Object> content = item->GetObject().Parent();
    for (int i = 0; i < int(m_Options.size()); ++i) {
      const Ref<Object> copy = Object::Copy(&item->GetObject(), content);
      copy->SetActive(true);
      const Ref<Toggle> toggle = copy->GetComponent<Toggle>();
      // Set silently, as marking the present option is not a choice by the player. The handler
      // below ignores the toggle's new state, so a tap on the option already chosen closes the
      // list too.
      toggle->SetSilently(i == m_Value);
      toggle->OnChange.Add(this, [this, i](bool) { Choose(i); });
      if (const Ref<Label> label = copy->GetComponentInChildren<Label>(true)) {
        label->Text = m_Options[std::size_t(i)];
      }
    }
    // The model item must go before the list is shown, or it would remain as an extra row beside
    // its copies.
    item->GetObject().DestroyNow();
  }
  RectTransform& rect = RectOf(*m_List);
  // Three options need 56 * 3 + 16 = 184 units. Six would need 352 but get the limit of 308, and
  // the rest is reached by scrolling.
  rect.SetHeight(std::min(ItemHeight * float(m_Options.size()) + Edge * 2, MostHeight));
  m_List->GetOrAddComponent<Canvas>()->SortingOrder = FrontOrder + 1;
  m_List->SetActive(true);
  const Ref<ScrollRect> view = m_List->GetComponentInChildren<ScrollRect>();
  // Position 1 belongs to the first option and 0 to the last: the second of five gives 1 - 1/4 =
  // 0.75. A single option is left out because it would divide by zero.
  if (view && m_Options.size() > 1) {
    view->SetVerticalPosition(1 - float(m_Value) / float(m_Options.size() - 1));
  }
  if (rect.WorldCorners()[0].y >= 0) return;
  // There is no room below.
  rect.SetAnchors({0, 1}, {1, 1});
  rect.SetPivot({0.5f, 0});
  rect.SetAnchoredPosition(-rect.AnchoredPosition());
}

void Dropdown::Close() {
  if (m_Backdrop) m_Backdrop->Destroy();
  if (m_List) m_List->Destroy();
  // Clearing the references makes IsOpen false at once. Calling this on a closed list does
  // nothing.
  m_Backdrop = m_List = nullptr;
}

void Dropdown::Choose(int index) {
  // Closed first, so that handlers of OnChange already find the dropdown closed and may open it
  // again.
  Close();
  SetValue(index);
}

}  // namespace engine

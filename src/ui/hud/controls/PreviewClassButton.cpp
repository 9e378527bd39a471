/*
 * Runs a class button that is pressed, slid and released to pick a sub-class. SetButton supplies
 * the choices, OnPointerDown opens the sub-class buttons, and OnPointerUp settles the choice and
 * closes them. In between, m_SelectedSubClass holds the current candidate, which is set from
 * outside through SetSelectedSubClass. IsActive only sets a target, and OnUpdate moves the size
 * and opacity towards it.
 */
#include "ui/hud/controls/PreviewClassButton.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Mathf.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"
#include "ui/hud/controls/SubClassButton.h"
#include "ui/widgets/Approach.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Lerp;
using engine::PointerEvent;
using engine::RectOf;
using engine::Ref;
using engine::Shared;
using engine::Sprite;
using engine::Vector2;

REGISTER_CLASS(PreviewClassButton, "Zarn.Vorn.Widget.PreviewClassButton");

namespace {

constexpr float RestingAlpha = 0.5f;

}  // namespace

void PreviewClassButton::SetButton(const std::string& className, const Shared<Sprite>& classIcon,
                                   const Shared<Sprite>& classBG,
                                   std::vector<SubClassButtonData> subClasses) {
  m_ClassName = className;
  if (classIcon) m_ClassIcon->Sprite = classIcon;
  if (classBG) m_ClassBG->Sprite = classBG;
  // With exactly one sub-class its callback is kept for the press itself, and the sub-class
  // buttons all stay hidden.
  m_ChooseOnlySubClass = subClasses.size() == 1 ? subClasses.front().Choose : nullptr;
  for (std::size_t i = 0; i < m_SubClassButtonList.size(); ++i) {
    const Ref<SubClassButton> button = m_SubClassButtonList[i];
    // With 3 buttons and 2 sub-classes the third button is hidden. Sub-classes beyond the number
    // of buttons are not offered.
    const bool isUsed = subClasses.size() > 1 && i < subClasses.size();
    button->Init(this);
    SetShown(button, isUsed);
    if (isUsed) button->SetButton(subClasses[i].Name, subClasses[i].Icon, subClasses[i].Choose);
  }
  ShowSelectedClass(false);
  // OnUpdate applies the size only when the progress moves, so a button at rest gets its first
  // size here.
  ShowProgress();
}

void PreviewClassButton::ShowSelectedClass(bool isShow) {
  SetShown(m_SmallClassBG, isShow && m_ChosenSubClass);
  SetShown(m_ClassText, isShow);
  m_ClassText->Text = m_ChosenSubClass ? m_ChosenSubClass->SubClassName() : m_ClassName;
  if (m_ChosenSubClass) m_SmallClassIcon->Sprite = m_ChosenSubClass->SubClassIcon();
}

void PreviewClassButton::ShowSubClassButtons(bool isShow) {
  for (const Ref<SubClassButton>& button : m_SubClassButtonList) button->SetShow(isShow);
}

void PreviewClassButton::OnPointerDown(PointerEvent&) {
  m_ChooseOnlySubClass();
  if (m_ChosenSubClass) {
    // From now on it is the one below the finger, so that another tap does not change it.
    const auto chosen = std::ranges::find(m_SubClassButtonList, m_ChosenSubClass);
    // The list order changes together with the places, because OnPointerUp relies on the last
    // entry being the upper button.
    m_ChosenSubClass->SwapPlaces(*m_SubClassButtonList.front());
    std::iter_swap(chosen, m_SubClassButtonList.begin());
  }
  ShowSubClassButtons(true);
  OnPressed();
  IsActive(true);
}

void PreviewClassButton::OnPointerUp(PointerEvent& event) {
  const Vector2 way = event.Position - event.PressPosition;
  const Ref<SubClassButton> upper = m_SubClassButtonList.back();
  Ref<SubClassButton> chosen = m_SelectedSubClass;
  // A long or fast slide ends above it, or before it has opened.
  if (!chosen && upper->GetObject().IsActive() && way.y > std::abs(way.x)) chosen = upper;
  // A cancelled press chooses nothing, but still closes the buttons and reports the release below.
  if (chosen && !event.IsCancelled) {
    m_ChosenSubClass = chosen;
    m_ChosenSubClass->OnClickCallback();
  }
  IsActive(false);
  ShowSubClassButtons(false);
  // Comes last, so that listeners find the choice already made.
  OnReleased();
}

void PreviewClassButton::OnUpdate() {
  if (Approach(m_Progress, m_IsSelected ? 1 : 0, m_ScaleSpeed)) ShowProgress();
}

void PreviewClassButton::ShowProgress() {
  // With the default sizes 70 and 100, a progress of 0.5 gives a size of 85 and an opacity of
  // 0.75.
  RectOf(GetObject()).SetSize(Vector2::One * Lerp(m_SizeMin, m_SizeMax, m_Progress));
  GetObject().GetComponent<engine::CanvasGroup>()->Alpha = Lerp(RestingAlpha, 1, m_Progress);
}

}  // namespace ui

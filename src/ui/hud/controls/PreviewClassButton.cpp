#include "ui/hud/controls/PreviewClassButton.h"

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
  m_ChooseOnlySubClass = subClasses.size() == 1 ? subClasses.front().Choose : nullptr;
  for (std::size_t i = 0; i < m_SubClassButtonList.size(); ++i) {
    const Ref<SubClassButton> button = m_SubClassButtonList[i];
    const bool isUsed = subClasses.size() > 1 && i < subClasses.size();
    button->Init(this);
    SetShown(button, isUsed);
    if (isUsed) button->SetButton(subClasses[i].Name, subClasses[i].Icon, subClasses[i].Choose);
  }
  ShowSelectedClass(false);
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
  ShowSubClassButtons(true);
  OnPressed();
  IsActive(true);
}

void PreviewClassButton::OnPointerUp(PointerEvent&) {
  if (m_SelectedSubClass) {
    m_ChosenSubClass = m_SelectedSubClass;
    m_ChosenSubClass->OnClickCallback();
  }
  IsActive(false);
  ShowSubClassButtons(false);
  OnReleased();
}

void PreviewClassButton::OnUpdate() {
  if (Approach(m_Progress, m_IsSelected ? 1 : 0, m_ScaleSpeed)) ShowProgress();
}

void PreviewClassButton::ShowProgress() {
  RectOf(GetObject()).SetSize(Vector2::One * Lerp(m_SizeMin, m_SizeMax, m_Progress));
  GetObject().GetComponent<engine::CanvasGroup>()->Alpha = Lerp(RestingAlpha, 1, m_Progress);
}

}  // namespace ui

/*
 * Slides and fades a sub-class button between its parent and its own place. SetShow only sets the
 * target; OnUpdate moves m_Progress towards it, and ShowProgress derives position, opacity and
 * touch from that one value. Init has to run first, because it stores the position that
 * ShowProgress reads.
 */
#include "ui/hud/controls/SubClassButton.h"

#include <string>
#include <utility>

#include "data/localize/LocalizeSystem.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"
#include "ui/hud/controls/PreviewClassButton.h"
#include "ui/widgets/Approach.h"

namespace ui {

using engine::Callback;
using engine::PointerEvent;
using engine::RectOf;
using engine::Ref;
using engine::Shared;
using engine::Sprite;
using engine::Vector2;
using engine::Vector3;

REGISTER_CLASS(SubClassButton, "Zarn.Vorn.Widget.SubClassButton");

namespace {

// While the button opens, it may pass below the finger. It only reacts this close to its own place,
// so that it is not chosen by accident.
constexpr float TouchableWithin = 12;
constexpr Vector3 ChosenScale{1.15f, 1.15f, 1};

}  // namespace

void SubClassButton::Init(Ref<PreviewClassButton> parent) {
  m_Parent = parent;
  // Taken on the first call only. Later the button has been moved, and its present position would
  // be wrong.
  if (!m_OriginalPosition) m_OriginalPosition = RectOf(GetObject()).AnchoredPosition();
  m_IsShown = false;
  m_Progress = 0;
  ShowProgress();
}

void SubClassButton::SetButton(const std::string& name, const Shared<Sprite>& icon,
                               Callback<> callback) {
  m_SubClassNameText->Text = data::LocalizeSystem::Get(name, name);
  // Without an icon the former one stays.
  if (icon) m_SubClassIcon->Sprite = icon;
  OnClickCallback = std::move(callback);
}

Shared<Sprite> SubClassButton::SubClassIcon() const {
  return m_SubClassIcon->Sprite;
}

const std::string& SubClassButton::SubClassName() const {
  return m_SubClassNameText->Text;
}

void SubClassButton::OnUpdate() {
  if (Approach(m_Progress, m_IsShown ? 1 : 0, m_MoveSpeed)) ShowProgress();
}

void SubClassButton::ShowProgress() {
  // Read anew each time, so a swap of places takes effect here. A place at (0, 120) gives (0, 60)
  // at progress 0.5.
  const Vector2 position = *m_OriginalPosition * m_Progress;
  RectOf(GetObject()).SetAnchoredPosition(position);
  const Ref<engine::CanvasGroup> group = GetObject().GetComponent<engine::CanvasGroup>();
  group->Alpha = m_Progress;
  // For that place, progress 0.95 is 6 away and takes touches, while 0.9 is 12 away and does not.
  // A closing button stops taking them at once.
  group->TakesTouches = m_IsShown && Distance(position, *m_OriginalPosition) < TouchableWithin;
}

// Only tells the parent which sub-class is under the pointer. OnClickCallback is not called here.
void SubClassButton::OnPointerEnter(PointerEvent&) {
  m_Parent->SetSelectedSubClass(this);
  GetObject().SetLocalScale(ChosenScale);
}

void SubClassButton::OnPointerExit(PointerEvent&) {
  m_Parent->SetSelectedSubClass(nullptr);
  GetObject().SetLocalScale(Vector3::One);
}

}  // namespace ui

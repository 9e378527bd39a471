/*
 * Runs the ping wheel from three events of one button: holding opens it, dragging moves the
 * selection, and releasing reports the selected item. The handlers are attached by
 * OpenCompactPing, so the wheel does not react before that. Whether the panel is active decides if
 * a release is a choice or a tap.
 */
#include "ui/hud/map/CompactPing.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/math/Vector3.h"
#include "engine/physics/CircleCollider2D.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/PointerEvent.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/InteractiveAlphaButton.h"

namespace ui {

using engine::PointerEvent;
using engine::Ref;
using engine::Time;
using engine::Vector3;

REGISTER_CLASS(CompactPingItem, "Zarn.Vorn.Widget.CompactPingItem");
REGISTER_CLASS(CompactPing, "Zarn.Vorn.Widget.CompactPing");

namespace {

constexpr float HoldSeconds = 0.5f;

}  // namespace

void CompactPingItem::SetSelect(bool isSelect) {
  SetShown(m_SelectImage, isSelect);
}

void CompactPing::OpenCompactPing() {
  m_AlphaButton->SetHoldTime(HoldSeconds);
  m_AlphaButton->OnEventActive = {this, &CompactPing::Show};
  m_AlphaButton->OnEventDrag = {this, &CompactPing::Follow};
  m_AlphaButton->OnEventUp = {this, &CompactPing::Pick};
}

void CompactPing::CloseCompactPing() {
  m_AlphaButton->OnEventActive = m_AlphaButton->OnEventDrag = m_AlphaButton->OnEventUp = nullptr;
  SetShown(m_PingPanel, false);
}

void CompactPing::OnDisable() {
  SetShown(m_PingPanel, false);
}

bool CompactPing::IsActivePingPanel() const {
  return m_PingPanel->IsActive();
}

bool CompactPing::HasJustClosed() const {
  return m_ClosedIn == Time::Frame();
}

void CompactPing::Show(const PointerEvent& event, int) {
  m_PingPanel->SetPosition(Vector3(event.Position));
  m_PingPanel->SetActive(true);
  // Makes sure that there is a selection, so a release without any drag reports the close button's
  // type.
  Select(m_CloseButton);
}

void CompactPing::Follow(const PointerEvent& event, int) {
  if (!IsActivePingPanel()) return;
  const auto circle = engine::CircleCollider2D::FindAt(event.Position);
  const Ref<CompactPingItem> item =
      circle ? circle->GetObject().GetComponent<CompactPingItem>() : nullptr;
  // Between the items the selection returns to the close button, so sliding off an item cancels
  // it.
  Select(item ? item : m_CloseButton);
}

void CompactPing::Pick(const PointerEvent&, int) {
  if (!IsActivePingPanel()) return OnTap();
  m_PingPanel->SetActive(false);
  // Must be set before the callback, whose receiver may ask HasJustClosed.
  m_ClosedIn = Time::Frame();
  OnPingSelect(m_CurrentSelect->GetPingType(), m_PingPanel->Position().XY());
}

void CompactPing::Select(Ref<CompactPingItem> item) {
  // Dragging calls this repeatedly with the same item.
  if (item == m_CurrentSelect) return;
  if (m_CurrentSelect) m_CurrentSelect->SetSelect(false);
  m_CurrentSelect = item;
  item->SetSelect(true);
}

}  // namespace ui

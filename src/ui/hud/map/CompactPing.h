#pragma once

#include <cstdint>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "net/protocol/map/PingRecords.h"

namespace engine {
class Object;
struct PointerEvent;
}  // namespace engine

namespace ui {

class InteractiveAlphaButton;

// One choice on the ping wheel. Its object has the circle that reacts to the finger.
class CompactPingItem : public engine::Component {
 public:
  net::ZarnPingType GetPingType() const { return m_PingType; }
  void SetSelect(bool isSelect);

  FIELDS(m_PingType, m_SelectImage)

 private:
  net::ZarnPingType m_PingType = net::ZarnPingType::None;
  engine::Ref<engine::Object> m_SelectImage;
};

// The ping wheel. It opens where the player holds a finger on its area, and releasing chooses the
// item under the finger.
class CompactPing : public engine::Component {
 public:
  // The choice, and the point of the screen where the wheel was opened. None if no item was chosen.
  engine::Callback<net::ZarnPingType, engine::Vector2> OnPingSelect;
  engine::Callback<> OnTap;  // The finger was lifted before the wheel opened.

  // Enable and disable the wheel.
  void OpenCompactPing();
  void CloseCompactPing();

  bool IsActivePingPanel() const;
  // Whether the wheel was closed in this frame. The release must then not count as a tap.
  bool HasJustClosed() const;

  void OnDisable() override;

  FIELDS(m_PingPanel, m_AlphaButton, m_CloseButton)

 private:
  void Show(const engine::PointerEvent& event, int);
  void Follow(const engine::PointerEvent& event, int);
  void Pick(const engine::PointerEvent& event, int);
  void Select(engine::Ref<CompactPingItem> item);

  engine::Ref<engine::Object> m_PingPanel;
  engine::Ref<InteractiveAlphaButton> m_AlphaButton;
  engine::Ref<CompactPingItem> m_CloseButton;

  engine::Ref<CompactPingItem> m_CurrentSelect;
  int64_t m_ClosedIn = -1;  // number of a frame
};

}  // namespace ui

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

// One choice of the ping wheel. Its object has the circle that a finger is tested against.
class CompactPingItem : public engine::Component {
 public:
  net::ZarnPingType GetPingType() const { return m_PingType; }
  void SetSelect(bool isSelect);

  FIELDS(m_PingType, m_SelectImage)

 private:
  net::ZarnPingType m_PingType = net::ZarnPingType::None;
  engine::Ref<engine::Object> m_SelectImage;
};

// The ping wheel: it opens where a finger rests on its press area, and the release picks the item
// that the finger has moved onto.
class CompactPing : public engine::Component {
 public:
  // With the point of the screen where it was opened; None for a release on no item.
  engine::Callback<net::ZarnPingType, engine::Vector2> OnPingSelect;

  // Arm and disarm it.
  void OpenCompactPing();
  void CloseCompactPing();

  bool IsActivePingPanel() const;
  // Whether the wheel was open until this very frame: that release is no tap on the press area.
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
  int64_t m_ClosedIn = -1;  // A frame number.
};

}  // namespace ui

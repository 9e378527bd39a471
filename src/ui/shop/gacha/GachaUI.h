#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/reflect/Fields.h"

namespace data {
struct GachaponContainer;
}
namespace engine {
class Button;
class Canvas;
class Label;
}  // namespace engine

namespace ui {

// A capsule machine in the hall, with its name before it. The hall also calls OnClick when the
// machine itself is tapped.
class GachaUI : public engine::Component {
 public:
  engine::Event<int32_t> OnOpen;  // id of the machine's row

  void Init(const data::GachaponContainer& row);
  void OnClick();
  // Ends when the capsule has come out.
  void PlayAnimationOpen();
  void PlayAnimationNormal();

  engine::Ref<engine::Canvas> Canvas() const { return m_Canvas; }
  const std::vector<engine::Ref<engine::Object>>& EffectArray() const { return m_EffectArray; }
  engine::Ref<engine::Object> GachaModelExportGroup() const { return m_GachaModelExportGroup; }

  FIELDS(m_GachaButton, m_GachaName, m_Canvas, m_EffectArray, m_GachaModelExportGroup)

 private:
  engine::Ref<engine::Button> m_GachaButton;
  engine::Ref<engine::Label> m_GachaName;
  engine::Ref<engine::Canvas> m_Canvas;
  std::vector<engine::Ref<engine::Object>> m_EffectArray;
  engine::Ref<engine::Object> m_GachaModelExportGroup;
  int32_t m_Id = 0;
};

}  // namespace ui

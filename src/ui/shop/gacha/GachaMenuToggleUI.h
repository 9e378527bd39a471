#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class Label;
class Toggle;
class ToggleGroup;
}  // namespace engine

namespace ui {

struct VornGachaData;

// A machine in the list of machines. It has another icon while it is selected.
class GachaMenuToggleUI : public engine::Component {
 public:
  engine::Callback<int32_t> OnOpen;  // the player has selected this machine

  void Init(const VornGachaData& machine, engine::Ref<engine::ToggleGroup> group);
  void SetOn(bool isOn);  // does not raise OnOpen
  int32_t Id() const { return m_Id; }
  void OnMenuToggle(bool isOn);

  FIELDS(m_MenuToggle, m_IconImage, m_GachaName, m_ActiveIconImage, m_ActiveGachaName)
  OPERATIONS(&GachaMenuToggleUI::OnMenuToggle)

 private:
  engine::Ref<engine::Toggle> m_MenuToggle;
  engine::Ref<engine::Image> m_IconImage;
  engine::Ref<engine::Label> m_GachaName;
  engine::Ref<engine::Image> m_ActiveIconImage;
  engine::Ref<engine::Label> m_ActiveGachaName;
  int32_t m_Id = 0;
};

}  // namespace ui

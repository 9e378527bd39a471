/*
 * Fills a menu entry from a machine's data and turns a change of its toggle into a call of OnOpen
 * with the stored id.
 */
#include "ui/shop/gacha/GachaMenuToggleUI.h"

#include <utility>

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"
#include "ui/shop/gacha/VornGachaData.h"

namespace ui {

REGISTER_CLASS(GachaMenuToggleUI, "Zarn.Vorn.Gacha.GachaMenuToggleUI");

void GachaMenuToggleUI::Init(const VornGachaData& machine, engine::Ref<engine::ToggleGroup> group) {
  m_Id = machine.Id;
  m_GachaName->Text = m_ActiveGachaName->Text = machine.ContainerName;
  m_IconImage->Sprite = machine.IconSprite;
  m_ActiveIconImage->Sprite = machine.ActiveIconSprite;
  m_MenuToggle->SetGroup(group);
}

void GachaMenuToggleUI::SetOn(bool isOn) {
  // Prevents the event, because the screen has caused the change itself.
  const auto onOpen = std::exchange(OnOpen, nullptr);
  m_MenuToggle->SetOn(isOn);
  // Restored only after the toggle has changed, so that later taps are reported again.
  OnOpen = onOpen;
}

void GachaMenuToggleUI::OnMenuToggle(bool isOn) {
  // Switching off is ignored; only the newly chosen entry reports its machine.
  if (isOn) OnOpen(m_Id);
}

}  // namespace ui

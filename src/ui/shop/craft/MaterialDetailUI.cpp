/*
 * Fills a panel with the name, icon, description and source of one material, with "n/a" for empty
 * texts.
 */
#include "ui/shop/craft/MaterialDetailUI.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "net/protocol/inventory/BridgeItem.h"

namespace ui {

REGISTER_CLASS(MaterialDetailUI, "Zarn.Vorn.Layer.PopupCraft.MaterialDetailUI");

void MaterialDetailUI::SetDisplay(const net::BridgeItem& item) {
  // m_Id outlives Hide, so without the check for an active panel a hidden material couldn't be
  // opened again.
  if (GetObject().IsActive() && m_Id == item.Id) return Hide();
  const auto textOr = [](const std::string& text) { return text.empty() ? "n/a" : text; };
  m_Id = item.Id;
  m_Name->Text = item.Name;
  m_LatestIcon.Load(m_Icon, item.AssetPath);
  m_Description->Text = textOr(item.Info);
  m_SourceDetail->Text = textOr(item.AcquireFrom);
  GetObject().SetActive(true);
}

}  // namespace ui

/*
 * Asks the label for the link at the tapped position and opens it. An empty answer means that no
 * link was hit.
 */
#include "framework/behaviours/OpenHyperlinks.h"

#include "engine/device/OpenAddress.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/PointerEvent.h"

namespace framework {

REGISTER_CLASS(OpenHyperlinks, "Zarn.Vorn.Ui.OpenHyperlinks");

void OpenHyperlinks::OnPointerClick(engine::PointerEvent& event) {
  const std::string address = m_FindLinkText->LinkAt(event.Position);
  if (!address.empty()) engine::OpenAddress(address);
}

}  // namespace framework

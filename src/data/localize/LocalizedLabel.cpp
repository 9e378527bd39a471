#include "data/localize/LocalizedLabel.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"

namespace data {

REGISTER_CLASS(LocalizedLabel, "Zarn.Vorn.Localize.LocalizedLabel");

void LocalizedLabel::OnCreate() {
  GetObject().GetComponent<engine::Label>()->Text = LocalizeSystem::Get(Key);
}

}  // namespace data

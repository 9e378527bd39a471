#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "hall/HallFeature.h"
#include "ui/hall/MenuShortcuts.h"

namespace hall {
namespace {

// What a party may want before a match, for the side menu stays behind in the hall.
class ShortcutFeature : public HallFeature {
 public:
  void AddScreens(framework::ScreenSet& screens) override {
    for (const char* button : {"CharacterCustomize", "HallInventory", "Classroom", "Mailbox"}) {
      screens.Add(engine::Format("CommunityHall/LayerButton/VornLayer{0}Button", button),
                  framework::Hidden, *this, &ShortcutFeature::Attach);
    }
  }

 private:
  void Attach(ui::MenuShortcut& shortcut) {
    GetHall().Hud.Attach(HudElement::PartyShortcuts, shortcut);
  }
};

REGISTER_CLASS(ShortcutFeature, "Zarn.Vorn.Hall.ShortcutFeature");

}  // namespace
}  // namespace hall

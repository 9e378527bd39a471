#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "hall/HallFeature.h"
#include "ui/hall/MenuShortcuts.h"

namespace hall {
namespace {

// Adds buttons to the party lobby for screens that are useful before a match. The side menu is not
// visible there.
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

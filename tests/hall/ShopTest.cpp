#include "../../peers/lobby/Catalogue.h"
#include "HallTest.h"
#include "economy/inventory/VornInventoryManager.h"
#include "hall/features/ShopFeature.h"

namespace hall {
namespace {

const std::string Shop = "VornLayerDovelShop";

class ShopTest : public HallTest {
 protected:
  // A new player with so much of each currency.
  Phone& EnterWith(int32_t coins, int32_t crystals, int32_t tickets) {
    peer::Profile& profile = Lobby().ProfileOf(int32_t(m_Phones.size()) + 1);
    profile.Coins = coins;
    profile.Crystals = crystals;
    profile.Tickets = tickets;
    Lobby().GetBooks().Save();
    return Enter();
  }
  static void Open(Phone& phone, const std::string& tab) {
    if (!phone.CanTap("ShopButton")) phone.Tap("SubMenuButton");
    phone.Tap("ShopButton");
    phone.Tap(Shop + "/Toggles/" + tab);
    phone.Wait(0.6);
  }
};

TEST_F(ShopTest, Pictures) {
  Phone& ann = EnterWith(5000, 200, 30);
  ann.Tap("ShopButton");
  ann.Wait(1);
  Picture("shop-Promotion");
  for (const char* tab : {"Fashion", "Cards", "Materials", "Currency", "Rental"}) {
    ann.Tap(Shop + "/Toggles/" + tab);
    ann.Wait(0.6);
    Picture(std::string("shop-") + tab);
  }
  ann.Tap(Shop + "/Toggles/Fashion");
  ann.Tap("HeaderToggles/UpperHead");
  ann.Wait(0.6);
  Picture("shop-hats");
}

}  // namespace
}  // namespace hall

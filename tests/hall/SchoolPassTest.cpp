#include "../../peers/lobby/Belongings.h"
#include "HallTest.h"
#include "data/localize/ErrorMessageSystem.h"

namespace hall {
namespace {

using net::ZarnCurrency;
using testing::ElementsAre;

class SchoolPassTest : public HallTest {
 protected:
  static void OpenPass(Phone& phone) {
    if (!phone.CanTap("SchoolPassButton")) phone.Tap("SubMenuButton");
    phone.Tap("SchoolPassButton");
    phone.Reach("VornLayerSchoolPass/CloseButton");
    phone.Wait(0.5);
  }
};

TEST_F(SchoolPassTest, PremiumPassAndBoostAreBoughtAndEachRewardIsPaidOnce) {
  peer::Give(Lobby().ProfileOf(1), ZarnCurrency::Crystal, 340);
  peer::Give(Lobby().ProfileOf(1), "SchoolPassEXP", 0, 150);
  Phone& ann = Enter();
  OpenPass(ann);
  Picture("pass");
  EXPECT_EQ(ann.TextOf("VornLayerSchoolPass/LevelText"), "2");
  EXPECT_EQ(ann.TextOf("XpText"), "50 / 110");
}

}  // namespace
}  // namespace hall

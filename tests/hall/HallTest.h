#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "../../peers/lobby/Describe.h"
#include "School.h"
#include "data/localize/LocalizeSystem.h"

namespace hall {

// A hall in which every error in a phone's log fails the test.
class HallTest : public testing::Test, public School {
 public:
  // Waits for a toast or label with the text of this key. Returns false if none appears.
  static bool Reads(Phone& phone, const std::string& key, double seconds = 5) {
    return phone.WaitFor([&] { return phone.Shows(data::LocalizeSystem::Get(key)); }, seconds);
  }
  // The owner invites the guest through the party panel, and the guest accepts.
  static void FormParty(Phone& owner, Phone& guest) {
    owner.Tap("InviteBtn");
    owner.Tap("InviteButton");
    owner.Tap("VornLayerInviteBoard/CloseButton");
    guest.Tap("VornLayerInviteCard/AcceptButton");
    ASSERT_TRUE(guest.WaitFor([&] { return guest.Shows("Member1/RootConnected"); })) << guest.Log;
    ASSERT_TRUE(owner.WaitFor([&] { return owner.Shows("Member1/RootConnected"); })) << owner.Log;
  }

 protected:
  // Whatever costs something has to be sent with economy::AccountGuard::Spend, so that no doubt
  // leads to a second payment.
  void OnTake(int32_t userId) override {
    const auto isPaying = [=](Phone& phone) { return phone.IsPayingFor(userId); };
    const bool hasPhone = userId > 0 && userId <= int32_t(m_Phones.size());
    EXPECT_TRUE(!hasPhone || std::ranges::any_of(m_Phones, isPaying)) << "player " << userId;
  }
  // Checks that the client and the lobby have the same items and balances.
  void ExpectInStep(Phone& phone, int32_t userId = 1) {
    std::map<int32_t, int32_t> kept, counted;
    const peer::Profile& profile = Lobby().Read(userId);
    for (const auto& owned : profile.Items) {
      const auto type = peer::InventoryOf(profile, owned);
      const bool isCounted = type && *type != net::InventoryType::Appearance;
      if (isCounted && *type != net::InventoryType::Equipment) kept[owned.Id] = owned.Amount;
    }
    const auto balances = peer::DescribeBalances(profile);
    for (const auto& item : phone.Items()) counted[item->UID] += item->Quantity;
    EXPECT_EQ(counted, kept);
    for (const auto& balance : balances) {
      EXPECT_EQ(phone.GetHall().Money.AmountOf(balance->CurrencyId), balance->Amount);
    }
    EXPECT_FALSE(phone.Shows("VornLayerLoadingInGame"));
  }
  void TearDown() override {
    for (const Phone& phone : m_Phones) EXPECT_THAT(phone.Errors, testing::IsEmpty());
  }
};

}  // namespace hall

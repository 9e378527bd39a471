#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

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
  void TearDown() override {
    for (const Phone& phone : m_Phones) EXPECT_THAT(phone.Errors, testing::IsEmpty());
  }
};

}  // namespace hall

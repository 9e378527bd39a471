#pragma once

#include "hall/HallFeature.h"
#include "social/friends/FriendManager.h"

namespace hall {

// Joins the friend manager to the friend screen. Who is a friend stands in the user cache's
// FriendDict.
class FriendFeature : public HallFeature {
 public:
  social::FriendManager& Manager() { return m_FriendManager; }

 private:
  social::FriendManager m_FriendManager{true};
};

}  // namespace hall

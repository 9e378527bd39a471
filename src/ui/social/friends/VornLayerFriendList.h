#pragma once

#include <string>
#include <vector>

#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace net {
struct UserLiteData;
}

namespace ui {

class RecyclingList;

// A small list of friends with a button for inviting each one. The owner sets the friends and sends
// the invitations. The hall uses the invite board instead.
class VornLayerFriendList : public framework::ZarnBaseDialog {
 public:
  using User = engine::Shared<net::UserLiteData>;

  engine::Callback<const std::string&> OnMessage;

  // Adds friends to the list. Hiding the screen clears the list. `friendDetailList` may be none.
  void Init(const engine::List<User>& friendDetailList, engine::Callback<int32_t> inviteCallback);
  void Close() { DialogHide(); }

  void DialogHide() override;

  FIELDS(BASE(ZarnBaseDialog), m_List, m_EmptyHint)
  OPERATIONS(&VornLayerFriendList::Close)

 private:
  void ShowCells();
  void Invite(const net::UserLiteData& user);

  engine::Ref<RecyclingList> m_List;
  engine::Ref<engine::Object> m_EmptyHint;
  std::vector<User> m_Users;
  engine::Callback<int32_t> m_OnUserInvited;
};

}  // namespace ui

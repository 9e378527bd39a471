#pragma once

#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "ui/shop/gacha/TicketUI.h"

namespace engine {
class Button;
class Object;
}  // namespace engine
namespace net {
struct BridgeItem;
struct UserItem;
}  // namespace net

namespace ui {

class CellList;
class GachaPrizeView;
class GachaSelected;

// Shows the prizes of a roll: either one in large size, or several that appear one after the other,
// the rarest last.
class GachaResult : public engine::Component {
 public:
  using Items = engine::List<engine::Shared<net::UserItem>>;

  engine::Callback<const net::BridgeItem&, int32_t> OnShowResult;  // each prize with its amount
  engine::Callback<> OnFinishShowingResult;
  engine::Callback<> OnCollect;
  engine::Callback<const TicketUI::Offer&> OnRollAgain;

  // The player can roll again at the price in the offer. Without an offer, that is only possible if
  // canRollAgain is set, and is then free.
  void Show(const Items& items, const TicketUI::Offer& offer, bool canRollAgain);
  void HideResult();
  void Collect() { OnCollect(); }

  FIELDS(m_ShowItemPanel, m_CollectButton, m_RollAgainTicketUI, m_Show10ItemPanel, m_CurrentPrize,
         m_RewardContainer, m_Collect10Button, m_RollAgain10TicketUI)
  OPERATIONS(&GachaResult::Collect)

 private:
  struct Won {
    engine::Shared<net::BridgeItem> Prize;
    int32_t Amount = 0;
  };

  static std::vector<Won> Describe(const Items& items);
  void ShowOne(const Won& won, bool canRollAgain);
  engine::Routine ShowAll(std::vector<Won> won, bool canRollAgain);

  engine::Ref<GachaPrizeView> m_ShowItemPanel;
  engine::Ref<engine::Button> m_CollectButton;
  engine::Ref<TicketUI> m_RollAgainTicketUI;
  engine::Ref<engine::Object> m_Show10ItemPanel;
  engine::Ref<GachaPrizeView> m_CurrentPrize;  // selected prize, if there are several
  engine::Ref<CellList> m_RewardContainer;
  engine::Ref<engine::Button> m_Collect10Button;
  engine::Ref<TicketUI> m_RollAgain10TicketUI;
  engine::RoutineHandle m_Showing;
};

}  // namespace ui

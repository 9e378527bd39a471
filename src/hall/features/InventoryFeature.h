#pragma once

#include "engine/core/Routine.h"
#include "hall/HallFeature.h"

namespace net {
struct UserInventory;
}

namespace ui {
class VornLayerCurrencyButton;
}

namespace hall {

// Shows the balances on the currency bar, connects the inventory to the lobby, shows its messages
// to the player, and updates the account's inventory records.
class InventoryFeature : public HallFeature {
 public:
  // Replaces the record of the same type with a copy; one of an unknown type is ignored.
  static void UpdateUserInventory(const net::UserInventory& record);
  // Replaces all records with copies of these.
  static void UpdateUserInventory(const engine::List<engine::Shared<net::UserInventory>>& records);

  void Start() override;
  void Connect() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Stop() override;

 private:
  void Bind(ui::VornLayerCurrencyButton& bar);
  void AskWhatIsOwned(bool isWaiting);
  engine::Routine AskUntilAnswered();

  engine::RoutineHandle m_Question;
};

}  // namespace hall

#pragma once

#include <optional>

#include "economy/inventory/ClassLooks.h"
#include "economy/inventory/LoadoutRequests.h"
#include "hall/HallFeature.h"

namespace hall {

// Dresses the avatars as the lobby reports, and informs the player when rented fashion has expired.
class LoadoutFeature : public HallFeature {
 public:
  economy::ClassLooks& Looks() { return *m_Looks; }
  economy::LoadoutRequests& Requests() { return *m_Requests; }

  void Start() override;
  void OnEnter() override { m_IsEntered = true; }
  void OnUpdate() override;

 private:
  void TellOfExpiry(const net::SlotData& slot);

  std::optional<economy::ClassLooks> m_Looks;
  std::optional<economy::LoadoutRequests> m_Requests;
  bool m_IsEntered = false;
};

}  // namespace hall

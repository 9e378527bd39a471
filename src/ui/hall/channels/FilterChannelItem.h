#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "net/protocol/lobby/ChannelRecords.h"

namespace ui {

// A button that filters the channel list by one status.
class FilterChannelItem : public engine::Component {
 public:
  net::ChannelStatus ChannelStatus = net::ChannelStatus::All;
  engine::Callback<net::ChannelStatus> OnSelectFilter;

  void SelectFilter() { OnSelectFilter(ChannelStatus); }
  void UpdateCurrentFilter(bool isActive);

  FIELDS(ChannelStatus, m_ActiveUI)
  OPERATIONS(&FilterChannelItem::SelectFilter)

 private:
  engine::Ref<engine::Object> m_ActiveUI;
};

}  // namespace ui

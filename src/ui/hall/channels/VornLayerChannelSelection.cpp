/*
 * Shows the channels as pooled rows, filtered by status. Tapped and typed numbers both end in
 * SelectChannel, which only reports the choice; the header and the mark change when
 * UpdateCurrentChannel is called. The current channel and filter are kept apart from the rows, so
 * they survive a new response. Init must run before the filter buttons can work.
 */
#include "ui/hall/channels/VornLayerChannelSelection.h"

#include "data/localize/ErrorMessageSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/resources/VornObjectPool.h"
#include "ui/hall/channels/ChannelItem.h"
#include "ui/hall/channels/FilterChannelItem.h"

namespace ui {
namespace {

constexpr int32_t NoSuchChannel = 4020003;

}  // namespace

REGISTER_CLASS(VornLayerChannelSelection, "Zarn.Vorn.ChannelSelection.VornLayerChannelSelection");

void VornLayerChannelSelection::Init() {
  for (const auto& filter : m_FilterItemArray) {
    filter->OnSelectFilter = {this, &VornLayerChannelSelection::SelectFilterChannel};
  }
}

void VornLayerChannelSelection::OnChannelListResponse(const net::ChannelListResponse& response) {
  // The old rows go back first, or the new ones would be added below them. A response without a
  // list still opens the screen, with no rows.
  ClearPool();
  if (response.ChannelDataList) {
    for (const auto& channel : response.ChannelDataList) CreateChannelItem(*channel);
  }
  // Applies the kept filter to the new rows and sets the active state of each, whatever it was in
  // the pool.
  SelectFilterChannel(m_CurrentFilter);
  DialogShow();
}

void VornLayerChannelSelection::UpdateCurrentChannel(const net::ChannelInfo& channel) {
  m_CurrentChannel = channel.LobbyNumber;
  m_ChannelNumber->Text = ChannelText("CHANNEL_SELECTION_HEADER", channel);
  for (const auto& row : m_ChannelItemList) {
    row->UpdateCurrentChannel(row->ChannelData.LobbyNumber == m_CurrentChannel);
  }
}

void VornLayerChannelSelection::SelectFilterChannel(net::ChannelStatus status) {
  m_CurrentFilter = status;
  for (const auto& filter : m_FilterItemArray) {
    filter->UpdateCurrentFilter(filter->ChannelStatus == status);
  }
  for (const auto& row : m_ChannelItemList) {
    row->GetObject().SetActive(status == net::ChannelStatus::All ||
                               status == StatusOf(row->ChannelData));
  }
}

void VornLayerChannelSelection::SelectTypedChannel() {
  const auto number = engine::TryParseInt(m_ChannelInputField->Text());
  // Text that is not a number gives an empty result, which equals no row's number, so it is
  // dereferenced below only when it has a value.
  const bool isListed = std::ranges::any_of(
      m_ChannelItemList, [&](const auto& row) { return row->ChannelData.LobbyNumber == number; });
  isListed ? SelectChannel(*number) : OnError(data::ErrorMessageSystem::I().Get(NoSuchChannel));
}

void VornLayerChannelSelection::CreateChannelItem(const net::ChannelInfo& channel) {
  const auto row = m_ChannelPool->GetObject<ChannelItem>();
  row->GetObject().SetParent(m_ChannelParent, false);
  row->SetDetail(channel, {this, &VornLayerChannelSelection::SelectChannel},
                 channel.LobbyNumber == m_CurrentChannel);
  m_ChannelItemList.push_back(row);
}

void VornLayerChannelSelection::ClearPool() {
  // The list is emptied before the first row is returned, so it does not refer to pooled rows.
  for (const auto& row : std::exchange(m_ChannelItemList, {})) {
    m_ChannelPool->Pool(&row->GetObject());
  }
}

}  // namespace ui

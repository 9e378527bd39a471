#pragma once

#include <vector>

#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/lobby/ChannelRecords.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine
namespace framework {
class VornObjectPool;
}

namespace ui {

class ChannelItem;
class FilterChannelItem;

// The list of the hall's channels. The player chooses one by tapping it or by typing its number.
class VornLayerChannelSelection : public framework::ZarnBaseDialog {
 public:
  engine::Callback<int32_t> OnSelectChannel;
  engine::Callback<> OnClose;
  engine::Callback<const std::string&> OnError;

  void Init();
  // Fills the list and shows the screen.
  void OnChannelListResponse(const net::ChannelListResponse& response);
  void UpdateCurrentChannel(const net::ChannelInfo& channel);
  void SelectChannel(int32_t number) { OnSelectChannel(number); }
  void SelectFilterChannel(net::ChannelStatus status);
  // Works for all channels in the list, even if the filter hides them.
  void SelectTypedChannel();
  void Close() { OnClose(); }

  FIELDS(BASE(ZarnBaseDialog), m_ChannelInputField, m_ChannelPool, m_ChannelParent, m_ChannelNumber,
         m_FilterItemArray)
  OPERATIONS(&VornLayerChannelSelection::SelectTypedChannel, &VornLayerChannelSelection::Close)

 private:
  void CreateChannelItem(const net::ChannelInfo& channel);
  void ClearPool();

  engine::Ref<engine::InputField> m_ChannelInputField;
  engine::Ref<framework::VornObjectPool> m_ChannelPool;
  engine::Ref<engine::Object> m_ChannelParent;
  engine::Ref<engine::Label> m_ChannelNumber;
  std::vector<engine::Ref<FilterChannelItem>> m_FilterItemArray;
  std::vector<engine::Ref<ChannelItem>> m_ChannelItemList;
  int32_t m_CurrentChannel = 0;
  net::ChannelStatus m_CurrentFilter = net::ChannelStatus::All;
};

}  // namespace ui

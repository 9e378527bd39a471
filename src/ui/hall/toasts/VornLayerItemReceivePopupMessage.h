#pragma once

#include <deque>
#include <vector>

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/hall/toasts/ItemNotice.h"

namespace engine {
class RectTransform;
}
namespace net {
struct BridgeItem;
}

namespace ui {

class PopUpMessage;

// The toasts about received items. They appear one at a time and are stacked upwards. The screen
// hides itself after the last one. Show the screen before adding toasts, because showing it clears
// the queue.
class VornLayerItemReceivePopupMessage : public framework::ZarnBaseDialog {
 public:
  void ShowPopUpMessage(const net::BridgeItem& item, int32_t amount, int32_t currencyId,
                        bool isExpire = false, int32_t rentalDuration = 0);
  void ShowPopUpMessage(ItemNotice notice) { m_WaitingList.push_back(std::move(notice)); }

  void Init();
  void DialogShow() override;
  void DialogHide() override;
  void DialogDelete() override;
  void OnUpdate() override;

  FIELDS(BASE(ZarnBaseDialog), m_PopupMessageObj, m_Container, m_SpawnPoint, m_ShowHeight, m_Space,
         m_ShowLimit, m_DelaySpawn)

 private:
  void SpawnPopUp(const ItemNotice& notice);
  void ArrangePopUpPositions();
  void Return(engine::Ref<PopUpMessage> popUp);
  void ReturnAll();
  void CheckPool() const;

  engine::Ref<engine::Object> m_PopupMessageObj;  // template; its name is the key of the pool
  engine::Ref<engine::Object> m_Container;
  engine::Ref<engine::RectTransform> m_SpawnPoint;
  float m_ShowHeight = 0;  // height of the first toast above the start position
  float m_Space = 0;       // additional height if there are several toasts
  int32_t m_ShowLimit = 3;
  float m_DelaySpawn = 0.2F;
  float m_SpawnTime = 0;  // seconds until the next toast may come
  std::deque<ItemNotice> m_WaitingList;
  std::vector<engine::Ref<PopUpMessage>> m_PopUpMessageList;  // the oldest first
};

}  // namespace ui

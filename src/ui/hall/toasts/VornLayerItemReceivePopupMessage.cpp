/*
 * Queues item notices and turns them into pooled toasts. OnUpdate takes one from the queue
 * whenever the delay has run out, spawns it and rearranges the stack. A toast that has faded comes
 * back through Return, which gives it to the pool and hides the screen when nothing is left.
 */
#include "ui/hall/toasts/VornLayerItemReceivePopupMessage.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/RectTransform.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/hall/toasts/PopUpMessage.h"

namespace ui {

using framework::ObjectType;
using Pools = framework::VornObjectPoolingManager;

REGISTER_CLASS(VornLayerItemReceivePopupMessage,
               "Zarn.Vorn.Layer.VornLayerItemReceivePopupMessage");

void VornLayerItemReceivePopupMessage::ShowPopUpMessage(const net::BridgeItem& item, int32_t amount,
                                                        int32_t currencyId, bool isExpire,
                                                        int32_t rentalDuration) {
  // Matched to the fields of ItemNotice by position, so the order there and here must agree.
  ShowPopUpMessage(
      {item.AssetPath, item.Name, amount, item.BattlePoint, currencyId, isExpire, rentalDuration});
}

void VornLayerItemReceivePopupMessage::Init() {
  m_SpawnTime = 0;
  ReturnAll();
  CheckPool();
}

void VornLayerItemReceivePopupMessage::DialogShow() {
  // A second call while the screen is visible keeps the queue and the toasts.
  if (!IsVisible()) Init();
  ZarnBaseDialog::DialogShow();
}

void VornLayerItemReceivePopupMessage::DialogHide() {
  ReturnAll();
  ZarnBaseDialog::DialogHide();
}

void VornLayerItemReceivePopupMessage::DialogDelete() {
  ReturnAll();
  ZarnBaseDialog::DialogDelete();
}

void VornLayerItemReceivePopupMessage::OnUpdate() {
  m_SpawnTime = std::max(0.0F, m_SpawnTime - engine::Time::Delta());
  if (m_SpawnTime > 0 || m_WaitingList.empty()) return;
  const ItemNotice notice = std::move(m_WaitingList.front());
  m_WaitingList.pop_front();
  m_SpawnTime = m_DelaySpawn;
  SpawnPopUp(notice);
}

void VornLayerItemReceivePopupMessage::SpawnPopUp(const ItemNotice& notice) {
  const auto popUp =
      Pools::Get<PopUpMessage>(ObjectType::UI, m_PopupMessageObj->Name(), m_Container);
  if (!popUp) return engine::LogError("Can't find PopUpMessage in pool");
  popUp->OnReturn = {this, &VornLayerItemReceivePopupMessage::Return};
  popUp->SetPopUp(m_SpawnPoint->AnchoredPosition(), notice);
  m_PopUpMessageList.push_back(popUp);
  ArrangePopUpPositions();
}

// Goes from the newest toast at the bottom to the oldest at the top. With the start at 0,
// m_ShowHeight 50, m_Space 10 and two toasts of height 40, base is 60, so the newest goes to 60 +
// 20 = 80 and the older one to 100 + 20 = 120.
void VornLayerItemReceivePopupMessage::ArrangePopUpPositions() {
  const auto count = std::ssize(m_PopUpMessageList);
  float base = m_SpawnPoint->AnchoredPosition().y + m_ShowHeight + (count >= 2 ? m_Space : 0);
  for (auto i = count - 1; i >= 0; --i) {
    PopUpMessage& popUp = *m_PopUpMessageList[i];
    const engine::RectTransform& rect = *popUp.PopUpRect;
    // With 4 toasts and a limit of 3, only index 0 is sent away.
    if (i < count - m_ShowLimit) {
      popUp.FadingOut(0);
    } else {
      popUp.MoveTo({rect.AnchoredPosition().x, base + rect.Height() / 2});
    }
    base += rect.Height();
  }
}

void VornLayerItemReceivePopupMessage::Return(engine::Ref<PopUpMessage> popUp) {
  if (std::erase(m_PopUpMessageList, popUp) == 0) return;
  Pools::Return(ObjectType::UI, &popUp->GetObject());
  if (m_PopUpMessageList.empty() && m_WaitingList.empty()) DialogHide();
}

void VornLayerItemReceivePopupMessage::ReturnAll() {
  m_WaitingList.clear();
  // The list is emptied first, because SetShow calls Return through OnReturn. Return then finds
  // nothing to erase and leaves the pool to this loop, so no toast is given back twice.
  for (const auto& popUp : std::exchange(m_PopUpMessageList, {})) {
    if (!popUp) continue;
    popUp->SetShow(false);
    Pools::Return(ObjectType::UI, &popUp->GetObject());
  }
}

void VornLayerItemReceivePopupMessage::CheckPool() const {
  if (m_PopupMessageObj && !Pools::Contain(ObjectType::UI, m_PopupMessageObj->Name())) {
    Pools::Add(ObjectType::UI, m_PopupMessageObj);
  }
}

}  // namespace ui

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Button;
class Image;
class Label;
class Object;
class Sprite;
}  // namespace engine

namespace net {
struct ResultPlayer;
}  // namespace net

namespace ui {

class UIRunningDelay;

// One player's row on the party page of the result screen.
class PlayerResultDetailUI : public engine::Component {
 public:
  engine::Callback<int32_t> SendFriendRequestcallback;

  void SetDisplay(const net::ResultPlayer& result);
  // Call it after the list of friends has changed.
  void UpdateFriendButton();
  void OnClickAddFriend();
  void OnFriendRequestFailed(int32_t userId);

  FIELDS(m_NameText, m_LvText, m_ClassImage, m_TimeSurvivedText, m_Equipment, m_SelfHighlight,
         m_OverallText, m_KillDownAssistText, m_PvpDamageText, m_PveDamageText,
         m_DamageReceivedText, m_HealDoneText, m_GildoText, m_Mvp, m_EnableAddFriend,
         m_DisableAddFriend, m_AddFriendRequest)
  OPERATIONS(&PlayerResultDetailUI::OnClickAddFriend)

 private:
  void ShowEquipment(int32_t equipmentId);

  engine::Ref<engine::Label> m_NameText;
  engine::Ref<engine::Label> m_LvText;
  engine::Ref<engine::Image> m_ClassImage;
  engine::Ref<engine::Label> m_TimeSurvivedText;
  // In this order: weapon, upper body, lower body, legs, accessory, relic.
  std::vector<engine::Ref<UIRunningDelay>> m_Equipment;
  engine::Ref<engine::Object> m_SelfHighlight;
  engine::Ref<engine::Label> m_OverallText;
  engine::Ref<engine::Label> m_KillDownAssistText;
  engine::Ref<engine::Label> m_PvpDamageText;
  engine::Ref<engine::Label> m_PveDamageText;
  engine::Ref<engine::Label> m_DamageReceivedText;
  engine::Ref<engine::Label> m_HealDoneText;
  engine::Ref<engine::Label> m_GildoText;
  engine::Ref<engine::Object> m_Mvp;
  engine::Shared<engine::Sprite> m_EnableAddFriend;
  engine::Shared<engine::Sprite> m_DisableAddFriend;
  engine::Ref<engine::Button> m_AddFriendRequest;

  int32_t m_UserId = 0;
  bool m_IsRequested = false;
};

// For example "07:05", or "01:02:03" from one hour on.
std::string SurvivalTimeText(float seconds);

}  // namespace ui

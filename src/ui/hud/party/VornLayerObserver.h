#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "ui/widgets/Catalogue.h"

namespace engine {
class Dropdown;
class Image;
class Label;
class Object;
class RectTransform;
class Sprite;
}  // namespace engine

namespace ui {

class ObserverPlayer;

// The spectator's panel. It lists all players in rows that can be sorted and selected, and shows
// the numbers of the watched player. Operations on a user without a row do nothing.
class VornLayerObserver : public framework::ZarnBaseDialog {
 public:
  // In the order of the options in the drop-down list.
  enum class SortKey { Kill, Level, Gold, Alive };

  void PrepareObserver();
  void PrepareNextPlayerObserver(engine::Callback<engine::Ref<ObserverPlayer>> follow) {
    m_PlayerAction = std::move(follow);
  }

  // Adds or updates the player's row. The first row counts as watched.
  void AddItem(const net::UserFullDetail& player);
  void RemoveItems();
  engine::Ref<ObserverPlayer> FindRow(int32_t userId) const;
  engine::Ref<ObserverPlayer> PreviousSelected() const { return m_PreviousSelected; }
  // Marks the row as watched.
  void SpectatorBar(engine::Ref<ObserverPlayer> row);
  void OnClickObserverPlayerBar(engine::Ref<ObserverPlayer> row) { m_PlayerAction(row); }

  void OnHitPointChange(int32_t userId, float ratio, bool isKnockedDown);
  void OnRescueFinish(int32_t userId);
  void OnClassChange(int32_t userId, int32_t weaponId);
  void OnPlayerDead(int32_t userId);
  void OnCurrentKillChange(int32_t uid);
  void OnCurrentLevelChange(int32_t uid, int32_t level);
  void OnCurrentMoneyChange(int32_t uid, int32_t money);
  // Before the match, the player's row is removed. During the match, it shows the lost connection.
  void SetPlayerLeave(int32_t userId, net::MatchTimeState state);
  void SetObserverCount(int count);

  void OnSortPlayer(int sortType);
  void OnHideContent();

  FIELDS(BASE(ZarnBaseDialog), m_PlayerObserverContent, m_PlayerCountText, m_SortDropdown,
         m_PlayersContent, m_RowTemplate, m_HideImage, m_RoomIdText, m_RoomPasswordText,
         m_WeaponIcon, m_PlayerNameText, m_KillCountText, m_MoneyCountText)
  OPERATIONS(&VornLayerObserver::OnSortPlayer, &VornLayerObserver::OnHideContent)

 private:
  void OnChanged(SortKey key);
  void ShowHeader();

  engine::Ref<engine::RectTransform> m_PlayerObserverContent;
  engine::Ref<engine::Label> m_PlayerCountText;
  engine::Ref<engine::Dropdown> m_SortDropdown;
  engine::Ref<engine::Object> m_PlayersContent;
  engine::Ref<engine::Object> m_RowTemplate;
  engine::Ref<engine::Object> m_HideImage;
  engine::Ref<engine::Label> m_RoomIdText;
  engine::Ref<engine::Label> m_RoomPasswordText;
  engine::Ref<engine::Image> m_WeaponIcon;
  engine::Ref<engine::Label> m_PlayerNameText;
  engine::Ref<engine::Label> m_KillCountText;
  engine::Ref<engine::Label> m_MoneyCountText;

  std::vector<engine::Ref<ObserverPlayer>> m_ItemObjects;  // the oldest first
  engine::Callback<engine::Ref<ObserverPlayer>> m_PlayerAction;
  engine::Ref<ObserverPlayer> m_PreviousSelected;
  bool m_IsHide = false;
};

}  // namespace ui

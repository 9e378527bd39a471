/*
 * Keeps a row for each player in the spectator's panel, and a header with the numbers of the
 * watched one. Match events arrive with a user id; FindRow turns it into a row, the row is
 * changed, and for kills, level and money OnChanged then refreshes the header and perhaps the
 * order. A tap on a row only calls the action given to PrepareNextPlayerObserver, which must be
 * set by then; the mark and the header move when SpectatorBar is called.
 */
#include "ui/hud/party/VornLayerObserver.h"

#include <algorithm>
#include <array>
#include <utility>
#include <vector>

#include "data/cache/VornPartySetupCache.h"
#include "data/config/GameConfigModel.h"
#include "engine/animation/Tween.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "ui/hud/party/ObserverPlayer.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Format;
using engine::Object;
using engine::Ref;
using engine::Shared;
using engine::Sprite;
using engine::ToText;
using engine::Tween;

REGISTER_CLASS(VornLayerObserver, "Zarn.Vorn.Layer.BattleGround.VornLayerObserver");

namespace {

constexpr float SlideDistance = 495;
constexpr float SlideSeconds = 1;

}  // namespace

void VornLayerObserver::PrepareObserver() {
  RemoveItems();
  const auto party = framework::ZarnCacheSystem::GetCacheMemory<data::VornPartySetupCache>();
  m_RoomIdText->Text = ToText(party->RoomId);
  m_RoomPasswordText->SetPlainText(party->Password);
}

void VornLayerObserver::AddItem(const net::UserFullDetail& player) {
  Ref<ObserverPlayer> row = FindRow(player.Data->UserId);
  if (!row) {
    row = m_ItemObjects.emplace_back(
        Object::Copy(m_RowTemplate, m_PlayersContent)->GetComponent<ObserverPlayer>());
    // A death reaches the sort order through this handler, as OnPlayerDead does not call OnChanged
    // itself.
    row->OnDead = [this] { OnChanged(SortKey::Alive); };
    row->Selector->OnClick.Add(this, [this, row] { OnClickObserverPlayerBar(row); });
  }
  row->SetInfo(player);
  // Runs after SetInfo, so that the header reads a filled row.
  if (m_ItemObjects.size() == 1) SpectatorBar(row);
  ShowHeader();
}

void VornLayerObserver::RemoveItems() {
  // The list is emptied before the rows are destroyed, so a lookup made meanwhile finds none of
  // them.
  for (const auto& row : std::exchange(m_ItemObjects, {})) row->GetObject().DestroyNow();
}

Ref<ObserverPlayer> VornLayerObserver::FindRow(int32_t userId) const {
  const auto found =
      std::ranges::find_if(m_ItemObjects, [&](const auto& row) { return row->UserId == userId; });
  return found == m_ItemObjects.end() ? nullptr : *found;
}

void VornLayerObserver::SpectatorBar(Ref<ObserverPlayer> row) {
  // The old mark is cleared before the new one is set, so passing the row already watched leaves
  // it marked. Without a row, the mark goes and the header keeps its last texts.
  if (m_PreviousSelected) m_PreviousSelected->UpdateSpectating(false);
  m_PreviousSelected = row;
  if (row) row->UpdateSpectating(true);
  ShowHeader();
}

void VornLayerObserver::ShowHeader() {
  if (!m_PreviousSelected) return;
  m_PlayerNameText->SetPlainText(m_PreviousSelected->PlayerName());
  m_KillCountText->Text = ToText(m_PreviousSelected->Kill);
  m_MoneyCountText->Text = AmountText(m_PreviousSelected->Gold);
  ShowSprite(m_WeaponIcon, m_PreviousSelected->ClassIcon());
}

void VornLayerObserver::OnHitPointChange(int32_t userId, float ratio, bool isKnockedDown) {
  const auto row = FindRow(userId);
  // A late report must not change the row of a dead player.
  if (!row || !row->IsAlive()) return;
  row->SetKnockdown(isKnockedDown);
  row->SetHp(ratio);
}

void VornLayerObserver::OnRescueFinish(int32_t userId) {
  if (const auto row = FindRow(userId)) row->SetKnockdown(false);
}

void VornLayerObserver::OnClassChange(int32_t userId, int32_t weaponId) {
  if (const auto row = FindRow(userId)) row->SetClass(weaponId);
}

void VornLayerObserver::OnPlayerDead(int32_t userId) {
  if (const auto row = FindRow(userId)) row->SetAlive(false);
}

void VornLayerObserver::OnCurrentKillChange(int32_t uid) {
  // Adds one for each call, so a kill must be reported once; level and money are overwritten
  // instead.
  if (const auto row = FindRow(uid)) ++row->Kill;
  OnChanged(SortKey::Kill);
}

void VornLayerObserver::OnCurrentLevelChange(int32_t uid, int32_t level) {
  if (const auto row = FindRow(uid)) row->Level = level;
  OnChanged(SortKey::Level);
}

void VornLayerObserver::OnCurrentMoneyChange(int32_t uid, int32_t money) {
  if (const auto row = FindRow(uid)) row->Gold = money;
  OnChanged(SortKey::Gold);
}

void VornLayerObserver::OnChanged(SortKey key) {
  ShowHeader();
  // With the list sorted by Gold (2), a new kill (0) refreshes the header but moves no row.
  if (m_SortDropdown->Value() == int(key)) OnSortPlayer(int(key));
}

void VornLayerObserver::SetPlayerLeave(int32_t userId, net::MatchTimeState state) {
  const auto row = FindRow(userId);
  if (!row) return;
  if (state > net::MatchTimeState::MatchCountdown) return row->UpdateConnection(false);
  std::erase(m_ItemObjects, row);
  row->GetObject().Destroy();
}

void VornLayerObserver::SetObserverCount(int count) {
  m_PlayerCountText->Text =
      Format("{0}/{1}", count, data::GameConfigModel::I().CustomModeMaxObserver);
}

void VornLayerObserver::OnSortPlayer(int sortType) {
  // The value indexes the array of four below, so it must lie between 0 and 3.
  if (sortType < 0 || sortType > int(SortKey::Alive)) return;
  // Sorts a copy: m_ItemObjects stays in the order of arrival, so ties fall back to it. Kills of
  // 2, 5 and 2 for rows A, B and C give B, A, C.
  std::vector<Ref<ObserverPlayer>> sorted = m_ItemObjects;
  std::ranges::stable_sort(sorted, std::greater(), [&](const auto& row) {
    // The entries follow SortKey. Alive counts as 1 and dead as 0, so the living come first.
    return std::array{row->Kill, row->Level, row->Gold,
                      int32_t(row->IsAlive())}[std::size_t(sortType)];
  });
  // Each row in turn goes to the end, which leaves the siblings in sorted order.
  for (const auto& row : sorted) row->GetObject().SetAsLastSibling();
}

void VornLayerObserver::OnHideContent() {
  m_IsHide = !m_IsHide;
  // A tap during a slide must not leave two tweens pulling at the same object.
  Tween::StopAll(m_PlayerObserverContent);
  Tween::StopAll(m_HideImage);
  Tween::MoveAnchoredX(m_PlayerObserverContent, m_IsHide ? SlideDistance : 0, SlideSeconds);
  Tween::TurnLocal(m_HideImage, {0, m_IsHide ? 0.0f : 180.0f, 0}, SlideSeconds);
}

}  // namespace ui

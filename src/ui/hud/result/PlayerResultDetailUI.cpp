/*
 * Fills a row of the result table with a player's scores, equipment and friend button. SetDisplay
 * stores the user id, which the button and the failure check work from later. Equipment ids go one
 * by one to ShowEquipment, which picks a cell through the item's subtype. The button's state comes
 * from the cached friends list and m_IsRequested, so UpdateFriendButton has to run after either of
 * them changes.
 */
#include "ui/hud/result/PlayerResultDetailUI.h"

#include <algorithm>
#include <array>
#include <string>

#include "data/cache/VornUserCache.h"
#include "data/catalogue/VornActorItemRarityObject.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/gameplay/ResultRecords.h"
#include "ui/hud/result/UIRunningDelay.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Catalogue.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Format;
using engine::Image;
using engine::Ref;

using net::EquipmentSubType;

REGISTER_CLASS(PlayerResultDetailUI, "Zarn.Vorn.Widget.PlayerResultDetailUI");

namespace {

// The index of a subtype here is the index of its cell in m_Equipment, so both orders must change
// together.
constexpr std::array ShownSubTypes{EquipmentSubType::Weapon,    EquipmentSubType::UpperBody,
                                   EquipmentSubType::LowerBody, EquipmentSubType::Leg,
                                   EquipmentSubType::Accessory, EquipmentSubType::Special};

// While the own character's data or its friends list is missing, nobody counts as a friend.
bool IsFriend(int32_t userId) {
  const auto own = data::UserCache()->CurrentCharacterFullData();
  if (!own || !own->Data || !own->Data->UserFriendsList) return false;
  return std::ranges::any_of(own->Data->UserFriendsList,
                             [&](const auto& other) { return other->UserId == userId; });
}

}  // namespace

std::string SurvivalTimeText(float seconds) {
  // Negative and NaN times become 0, and the upper limit keeps the conversion to int in range.
  const int whole = seconds > 0 ? int(std::min(seconds, 1e6f)) : 0;
  // Minutes wrap at 60 because the hours go in front: 3725 seconds give "02:05" here and
  // "01:02:05" in the end.
  const std::string time = Format("{0:00}:{1:00}", whole / 60 % 60, whole % 60);
  return whole < 3600 ? time : Format("{0:00}:{1}", whole / 3600, time);
}

void PlayerResultDetailUI::SetDisplay(const net::ResultPlayer& result) {
  m_UserId = result.UserId;
  m_IsRequested = false;
  m_NameText->SetPlainText(result.UserName);
  m_LvText->Text = "Lv " + AmountText(result.Lv);
  ShowSprite(m_ClassImage, ClassPortrait(result.WeaponId, net::CharacterGender(result.GenderId)));
  m_TimeSurvivedText->Text = SurvivalTimeText(result.TimeSurvive);
  m_OverallText->Text = AmountText(result.GetOverallScore());
  m_KillDownAssistText->Text =
      Format("{0:n0} / {1:n0} / {2:n0}", result.Kill, result.Down, result.Assist);
  m_PvpDamageText->Text = AmountText(result.PvpDamage);
  m_PveDamageText->Text = AmountText(result.PveDamage);
  m_DamageReceivedText->Text = AmountText(result.DamageReceive);
  m_HealDoneText->Text = AmountText(result.HealDone);
  m_GildoText->Text = AmountText(result.Gildo);
  SetShown(m_Mvp, result.IsMvp);
  SetShown(m_SelfHighlight, m_UserId == data::UserCache()->UserId());
  UpdateFriendButton();

  // Empties the cells first, because ShowEquipment touches just the cells it has an item for and a
  // row can be filled again.
  for (const Ref<UIRunningDelay>& cell : m_Equipment) {
    cell->SetImage(nullptr);
    cell->SetFrame(nullptr);
  }
  if (result.EquipmentIds) {
    for (const int32_t id : result.EquipmentIds) ShowEquipment(id);
  }
  // The weapon has its own field in the result. Coming last, it wins the weapon cell if the list
  // holds a weapon too.
  ShowEquipment(result.WeaponId);
}

void PlayerResultDetailUI::ShowEquipment(int32_t equipmentId) {
  const auto item = FindAsset<data::Equipment, data::VornActorItemObject>(equipmentId);
  if (!item) return;
  const auto row = FindRow<data::Equipment>(equipmentId);
  // A subtype that is not in ShownSubTypes gives index 6, one past the last listed cell.
  const auto cell = ElementAt(
      m_Equipment, int(std::ranges::find(ShownSubTypes, row->SubType) - ShownSubTypes.begin()));
  if (!cell) return;
  cell->SetImage(item->ItemSprite);
  cell->SetFrame(RarityFrame(*item, row->Rarity, data::ItemFrameType::Normal));
}

void PlayerResultDetailUI::UpdateFriendButton() {
  const bool canAdd = !m_IsRequested && !IsFriend(m_UserId);
  SetShown(m_AddFriendRequest, m_UserId != data::UserCache()->UserId());
  m_AddFriendRequest->IsInteractable = canAdd;
  m_AddFriendRequest->GetObject().GetComponent<Image>()->Sprite =
      canAdd ? m_EnableAddFriend : m_DisableAddFriend;
}

void PlayerResultDetailUI::OnClickAddFriend() {
  // Set before the callback runs, so that a failure reported from inside it can still clear the
  // flag.
  m_IsRequested = true;
  UpdateFriendButton();
  SendFriendRequestcallback(m_UserId);
}

void PlayerResultDetailUI::OnFriendRequestFailed(int32_t userId) {
  // The failure is passed to every row, so rows of other players must ignore it.
  if (userId != m_UserId) return;
  m_IsRequested = false;
  UpdateFriendButton();
}

}  // namespace ui

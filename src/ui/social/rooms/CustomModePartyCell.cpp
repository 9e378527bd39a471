/*
 * Shows a party in a custom room, or an empty place. SetValue resets the whole cell through
 * SetEmpty and then fills in the new party, so nothing of the former one remains.
 */
#include "ui/social/rooms/CustomModePartyCell.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "ui/social/rooms/RoomMemberSlot.h"
#include "ui/social/rooms/RoomViewer.h"

namespace ui {

REGISTER_CLASS(CustomModePartyCell, "Zarn.Vorn.CustomMode.CustomModePartyCell");

void CustomModePartyCell::SetValue(const net::PartyGameData& data, const RoomViewer& viewer,
                                   bool isHostCell, int32_t index) {
  // Must come before SetEmpty, which sets m_Id to -1 and would make every update look like a
  // change of party.
  if (m_Id != data.RoomId) engine::Pointers::Current().Renew(GetObject());
  SetEmpty(index);
  m_Id = data.RoomId;
  if (isHostCell) {
    Tag->Sprite = HostTagSprite;
    HostIcon->SetActive(true);
  } else {
    SetReady(data.IsReady == 1);
  }
  KickButton->SetActive(viewer.IsHost && !isHostCell);
  OnKickParty = viewer.Kick;
  const auto members = MembersOf(data);
  // Members beyond the number of slots are left out, and slots beyond the number of members stay
  // empty.
  for (std::size_t i = 0; i < std::min(members.size(), m_Members.size()); ++i) {
    const net::UserData& user = *members[i];
    m_Members[i]->Fill(user, user.UserId == data.HostId, user.UserId == viewer.UserId);
  }
}

void CustomModePartyCell::SetEmpty(int32_t index) {
  UpdateIndex(index);
  m_Id = -1;
  SetReady(false);
  HostIcon->SetActive(false);
  KickButton->SetActive(false);
  OnKickParty = nullptr;
  for (const auto& slot : m_Members) slot->SetEmpty();
}

void CustomModePartyCell::UpdateIndex(int32_t index) {
  // An index of 0 or less keeps the present number.
  if (index > 0) PartyNameText->Text = std::to_string(index);
}

void CustomModePartyCell::SetReady(bool isReady) {
  ReadyIcon->SetActive(isReady);
  Tag->Sprite = SpriteAt(TagSprite, isReady ? 1 : 0);
}

void CustomModePartyCell::SetSeats(int32_t seats) {
  // With 2 seats, slots 0 and 1 are active and the others are hidden.
  for (int32_t i = 0; const auto& slot : m_Members) slot->GetObject().SetActive(i++ < seats);
}

}  // namespace ui

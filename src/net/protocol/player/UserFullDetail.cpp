/*
 * Converts between the full record of a character and the shorter one for players who come into
 * view. Copy fills separate records, while ToUserGameDetail and Update hand over the same shared
 * ones, so a later change to such a record shows on both sides. TakeState moves the plain members
 * in all three.
 */
#include "net/protocol/player/UserFullDetail.h"

#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UserGameDetail);
REGISTER_RECORD(UserFullDetail);

namespace {

// Creates the record only if it is missing. An existing one is filled in place, so its other
// holders see the new values.
template <class T>
T& Made(Shared<T>& record) {
  if (!record) record = Shared<T>::New();
  return *record;
}

// A null list becomes a new empty one, so the lists that Copy sets are never null.
template <class T>
List<Shared<T>> CopiedOrEmpty(const List<Shared<T>>& records) {
  return records ? CopyElements(records) : List<Shared<T>>::New();
}

// Works in both directions because both records use the same names for these members. Health is
// left to the callers, since it is called Hp in one and HpRatio in the other.
template <class To, class From>
void TakeState(To& to, const From& from) {
  to.RoomId = from.RoomId;
  to.Angle = from.Angle;
  to.IsDead = from.IsDead;
  to.IsIncapacitated = from.IsIncapacitated;
  to.IsInvisibility = from.IsInvisibility;
  to.IsHiding = from.IsHiding;
  to.IsStun = from.IsStun;
  to.IsSilence = from.IsSilence;
  to.WeaponId = from.WeaponId;
  to.Level = from.Level;
}

}  // namespace

void UserFullDetail::Copy(const UserFullDetail& target) {
  // Data, both positions and the inventory of the target are dereferenced here and must be set.
  Made(Data).Copy(*target.Data);
  TakeState(*this, target);
  HpRatio = target.HpRatio;
  Made(UserPosition).Copy(*target.UserPosition);
  Made(UserDirection).Copy(*target.UserDirection);
  Made(Inventory).Copy(*target.Inventory);
  EffectStatusDataList = CopiedOrEmpty(target.EffectStatusDataList);
  CurrentDataUseSkillList = CopiedOrEmpty(target.CurrentDataUseSkillList);
  UserSkillList = CopiedOrEmpty(target.UserSkillList);
  // If the target has no appearance, the present one stays.
  if (target.UserAppearance) Made(UserAppearance).Copy(target.UserAppearance);
}

Shared<UserGameDetail> UserFullDetail::ToUserGameDetail() const {
  auto detail = Shared<UserGameDetail>::New();
  TakeState(*detail, *this);
  detail->Data = Data;
  detail->UserPosition = UserPosition;
  detail->EffectStatusDataList = EffectStatusDataList;
  detail->Hp = HpRatio;
  // Without a relic, RelicSlot stays null, which Update takes as the sign to reset the slot.
  if (Inventory->HasRelic()) {
    detail->RelicSlot = Inventory->EquipmentDict[EquipmentSubType::Special];
  }
  return detail;
}

void UserFullDetail::Update(const UserGameDetail& detail) {
  TakeState(*this, detail);
  Data = detail.Data;
  UserPosition = detail.UserPosition;
  EffectStatusDataList = detail.EffectStatusDataList;
  HpRatio = detail.Hp;
  if (detail.RelicSlot) {
    Inventory->EquipmentDict.Set(EquipmentSubType::Special, detail.RelicSlot);
  } else {
    // The entry stays in the dictionary and is only reset, so it must already exist.
    Inventory->EquipmentDict[EquipmentSubType::Special]->Reset();
  }
}

// A null list returns null without a log entry; only a search that finds nothing is logged.
Shared<UserSkill> UserFullDetail::GetUserSkillData(int32_t departmentId) const {
  if (!UserSkillList) return nullptr;
  for (const Shared<UserSkill>& skill : UserSkillList) {
    if (skill->DepartmentId == departmentId) return skill;
  }
  engine::LogError("Can't find UserSkill on departmentId " + std::to_string(departmentId));
  return nullptr;
}

}  // namespace net

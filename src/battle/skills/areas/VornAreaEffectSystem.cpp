/*
 * Turns entries into areas and exits from them into effects on actors, and repeats the result on
 * clients. On the server EnterArea opens a Stay for the actor and the kind of area,
 * ApplyActorEffect handles its values, and SendRequest raises OnEnterArea; ExitArea closes the
 * Stay and undoes the values. On a client the two response handlers apply or undo the received
 * records with the same helpers. A Stay must exist before its effects are applied, because the
 * repeaters are stored in it.
 */
#include "battle/skills/areas/VornAreaEffectSystem.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorBase.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "data/cache/VornUserCache.h"
#include "data/masterdata/Rows.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"

namespace battle {

using net::ValueResponse;
using net::ZarnAreaEffect;
using ValueKey = net::ZarnAreaEffectValue;

REGISTER_CLASS(VornAreaEffectSystem, "Zarn.Vorn.AreaEffect.VornAreaEffectSystem");

namespace {

// None also passes as a status. RecordOf sets no code for it, so StatusOf finds nothing and only
// the kind of area is announced.
bool IsStatus(ValueKey key) {
  return key != ValueKey::Hiding && key != ValueKey::HideIdentityPlayer &&
         key != ValueKey::Teleport && key != ValueKey::Acceleration;
}

// The first effect of the first skill with this code; none if there is no such skill.
Shared<data::SkillEffect> StatusOf(const std::string& code) {
  if (code.empty()) return nullptr;
  const auto first =
      data::FindRowWhere<data::Skill>([&](const data::Skill& skill) { return skill.Code == code; });
  if (first && !first->SkillLevelList.IsNoneOrEmpty() &&
      !first->SkillLevelList[0]->SkillEffects.IsNoneOrEmpty()) {
    return first->SkillLevelList[0]->SkillEffects[0];
  }
  VornSkillManager::ReportOnce("No skill with an effect has the code " + code + " of a map area");
  return nullptr;
}

Shared<ValueResponse> RecordOf(const AreaEffectValue& value) {
  const auto record = engine::New<ValueResponse>();
  record->EffectKey = value.EffectKey;
  record->EffectValue = value.EffectValue;
  if (!IsStatus(value.EffectKey) || value.EffectKey == ValueKey::None) return record;
  record->EffectDuration = value.EffectDuration;
  record->EffectValueType = value.EffectValueType;
  record->EffectRefreshTime = value.EffectRefreshTime;
  record->EffectCode = value.EffectCode();
  return record;
}

StatusApplication AreaStatus(VornActorBase& actor, const data::SkillEffect& row,
                             const ValueResponse& value, float chance = 1) {
  // Works on a copy, because the row is shared master data and the area's values replace its own.
  const auto status = engine::New<data::SkillEffect>(row);
  status->Chance = chance;
  status->EffectValue = value.EffectValue;
  status->Duration = value.EffectDuration;
  status->EffectValueType = value.EffectValueType;
  status->RefreshTime = value.EffectRefreshTime;
  return {.Target = &actor,
          .TargetPosition = actor.Position(),
          .SkillEffect = status,
          .OriginType = net::EffectOriginType::Area,
          .IsPassive = framework::IsServer()};
}

// Runs on the server and on clients with the same records. A teleport has nothing to undo, and its
// record is given no status code.
void Undo(VornActorBase& actor, const ValueResponse& value) {
  if (value.EffectKey == ValueKey::Hiding) return actor.SetHiding(false);
  if (value.EffectKey == ValueKey::Acceleration) actor.Static().Acceleration = 0;
  if (const Shared<data::SkillEffect> status = StatusOf(value.EffectCode)) {
    actor.ActorStatusEffect().CancelStatusByEffectId(net::EffectOriginType::Area, status->EffectId);
  }
}

template <class Response>
Response ResponseAbout(const VornActorBase& actor, ZarnAreaEffect kind) {
  Response response;
  response.ActorUID = actor.UID();
  response.ActorType = actor.Kind();
  response.EffectKey = kind;
  // The list is created even if it stays empty, because the client handlers ignore a response
  // without one and would not report the kind of area.
  response.EffectValues = engine::List<Shared<ValueResponse>>::New();
  return response;
}

}  // namespace

void VornAreaEffectSystem::Init() {
  GetObject().KeepAcrossScenes();
}

void VornAreaEffectSystem::Register(AreaEffect& area) {
  // Areas of an earlier map can leave empty references here, since this object outlives scenes.
  std::erase(m_Areas, nullptr);
  m_Areas.push_back(&area);
}

const std::vector<VornAreaEffectSystem::CharacterPlace>& VornAreaEffectSystem::CharacterPlaces() {
  // The exchange stores the current frame and yields the previous one, so only the first call in a
  // frame rebuilds the list. A stored 119 in frame 120 means rebuild; the next call finds 120 and
  // returns.
  if (std::exchange(m_PlacesFrame, engine::Time::Frame()) == engine::Time::Frame()) return m_Places;
  m_Places.clear();
  for (const auto& [uid, known] : data::UserCache()->ActorDict) {
    if (!known || !known->GetObject().IsActiveInScene()) continue;
    m_Places.push_back({known.As<VornActorBase>(), known->GetObject().Position().XZ()});
  }
  return m_Places;
}

// The pointer leads into m_Stays and must not be used after an entry is added or removed.
VornAreaEffectSystem::Stay* VornAreaEffectSystem::FindStay(int32_t uid, ZarnAreaEffect kind) {
  const auto found = std::ranges::find_if(
      m_Stays, [=](const Stay& stay) { return stay.Uid == uid && stay.Kind == kind; });
  return found == m_Stays.end() ? nullptr : &*found;
}

void VornAreaEffectSystem::EnterArea(AreaEffect& area, VornActorBase& actor) {
  // A further area of the same kind is only counted. With two overlapping swamps the count goes to
  // 1 and 2, then back to 1 on leaving one and to 0 on leaving the other, and only then does
  // ExitArea undo anything.
  if (Stay* stay = FindStay(actor.UID(), area.Info.EffectKey)) {
    ++stay->AreaCount;
    return;
  }
  // The values are copied into the Stay, so the exit undoes what was applied on entry even if the
  // area left last has other values.
  m_Stays.push_back({actor.UID(), area.Info.EffectKey, 1, area.Info.EffectValues});
  for (const AreaEffectValue& value : area.Info.EffectValues) ApplyActorEffect(actor, area, value);
}

void VornAreaEffectSystem::ExitArea(AreaEffect& area, int32_t uid, VornActorBase* actor) {
  Stay* found = FindStay(uid, area.Info.EffectKey);
  if (found == nullptr || --found->AreaCount > 0) return;
  // Moved out first, because found points into the list that the next line changes.
  Stay stay = std::move(*found);
  m_Stays.erase(m_Stays.begin() + (found - m_Stays.data()));
  for (engine::RoutineHandle& repeater : stay.Repeaters) repeater.Stop();
  if (actor == nullptr) return;

  auto response = ResponseAbout<net::ExitAreaEffectResponse>(*actor, stay.Kind);
  for (const AreaEffectValue& value : stay.Values) {
    const Shared<ValueResponse> record = RecordOf(value);
    Undo(*actor, *record);
    response.EffectValues.Add(record);
  }
  OnExitArea(*actor, response);
}

void VornAreaEffectSystem::ApplyActorEffect(VornActorBase& actor, AreaEffect& area,
                                            const AreaEffectValue& value) {
  const ZarnAreaEffect kind = area.Info.EffectKey;
  if (value.EffectKey == ValueKey::Teleport) return SetWarp(actor, area, value);
  if (value.EffectKey == ValueKey::Hiding) actor.SetHiding(true);
  if (value.EffectKey == ValueKey::Acceleration) actor.Static().Acceleration = value.EffectValue;
  if (!IsStatus(value.EffectKey)) return SendRequest(actor, kind, RecordOf(value));
  // A duration of -1 is applied once and lasts until the exit. A longer one starts a repeater,
  // which ExitArea finds in the Stay.
  if (value.EffectDuration <= -1) return SetStatus(actor, kind, value);
  FindStay(actor.UID(), kind)->Repeaters.push_back(StartRoutine(Repeat(&actor, kind, value)));
}

void VornAreaEffectSystem::SetStatus(VornActorBase& actor, ZarnAreaEffect kind,
                                     const AreaEffectValue& value) {
  const Shared<ValueResponse> record = RecordOf(value);
  const Shared<data::SkillEffect> status = StatusOf(record->EffectCode);
  // Without a matching status, clients still learn which kind of area the actor entered.
  if (!status) return SendRequest(actor, kind, nullptr);
  if (actor.ApplyStatus(AreaStatus(actor, *status, *record, value.EffectChance)))
    SendRequest(actor, kind, record);
}

// The arguments are copies, because the routine outlives the call that starts it.
engine::Routine VornAreaEffectSystem::Repeat(ActorLife actor, ZarnAreaEffect kind,
                                             AreaEffectValue value) {
  for (;;) {
    // The wait comes first, so with a refresh time of 3 seconds the first attempt follows 3
    // seconds after the entry.
    co_await engine::Seconds(value.EffectRefreshTime);
    if (actor.Get() == nullptr) co_return;
    SetStatus(*actor.Get(), kind, value);
  }
}

void VornAreaEffectSystem::SetWarp(VornActorBase& actor, AreaEffect& area,
                                   const AreaEffectValue& value) {
  const auto& portals = area.Info.AreaConnect;
  if (portals.empty() || actor.Dynamic().IsWarping) return;
  const Ref<AreaEffect> arrival = portals[RuleDice().NextInt(0, int32_t(portals.size()))];
  if (!arrival) return;
  // The arrival area must know the actor before it gets there; otherwise it would treat it as a
  // newcomer and, being a portal itself, could send it on again.
  arrival->Receive(actor);
  const Vector3 position = arrival->GetObject().Position();
  StartRoutine(DoWarpTo(&actor, position, value.EffectValue));
  const Shared<ValueResponse> record = RecordOf(value);
  // The destination is drawn at random, so clients have to be told which one was picked.
  record->TargetPosition = engine::New<net::Position>(position);
  SendRequest(actor, area.Info.EffectKey, record);
}

engine::Routine VornAreaEffectSystem::DoWarpTo(ActorLife traveller, Vector3 position, float delay) {
  traveller.Get()->Dynamic().IsWarping = true;
  traveller.Get()->AC->SetTrigger(data::AnimationType::Dive);
  co_await engine::Seconds(delay);
  VornActorBase* actor = traveller.Get();
  if (actor == nullptr) co_return;
  // Flag and position change in one step. If the flag fell earlier, the arrival area would see a
  // distant actor that no longer warps and release it.
  actor->Dynamic().IsWarping = false;
  actor->WarpTo(position);
  actor->AC->SetAnimationSpeed(1);
  actor->AC->ResetTrigger(data::AnimationType::Resurrection);
  actor->AC->SetBoolean(data::AnimationType::Die, actor->GetIsDead());
  if (IsStanding(*actor)) actor->AC->SetTrigger(data::AnimationType::Landing);
}

void VornAreaEffectSystem::SendRequest(VornActorBase& actor, ZarnAreaEffect kind,
                                       Shared<ValueResponse> value) {
  const auto response = ResponseAbout<net::EnterAreaEffectResponse>(actor, kind);
  if (value) response.EffectValues.Add(value);
  OnEnterArea(actor, response);
}

void VornAreaEffectSystem::ShowAreasOf(VornActorBase& actor) {
  if (!IsStanding(actor)) return;
  for (const Ref<AreaEffect>& area : m_Areas) {
    if (area && area->IsActiveAndEnabled() && area->Covers(actor, area->AreaEffectRadius))
      OnActorInArea(actor, area->Info.EffectKey, true);
  }
}

void VornAreaEffectSystem::OnEnterAreaResponse(const net::EnterAreaEffectResponse& response) {
  const ActorRef actor = FindActor(response.ActorUID, response.ActorType);
  if (framework::IsServer() || !actor || !response.EffectValues) return;
  for (const Shared<ValueResponse>& value : response.EffectValues) {
    if (value->EffectKey == ValueKey::Acceleration) {
      actor->Static().Acceleration = value->EffectValue;
    } else if (value->EffectKey == ValueKey::Hiding) {
      actor->SetHiding(true);
    } else if (value->EffectKey == ValueKey::Teleport && value->TargetPosition) {
      StartRoutine(DoWarpTo(actor.Get(), value->TargetPosition->ToVector3(), value->EffectValue));
    } else if (const Shared<data::SkillEffect> status = StatusOf(value->EffectCode)) {
      // The server has decided that the actor does not resist.
      actor->ActorStatusEffect().ApplyStatus(AreaStatus(*actor, *status, *value));
    }
  }
  // Statistics are worked out once, after the values of the response have been gone through.
  actor->ActorStatistics().CalculateStatistics();
  OnActorInArea(*actor, response.EffectKey, true);
}

void VornAreaEffectSystem::OnExitAreaResponse(const net::ExitAreaEffectResponse& response) {
  const ActorRef actor = FindActor(response.ActorUID, response.ActorType);
  if (framework::IsServer() || !actor || !response.EffectValues) return;
  for (const Shared<ValueResponse>& value : response.EffectValues) Undo(*actor, *value);
  OnActorInArea(*actor, response.EffectKey, false);
}

}  // namespace battle

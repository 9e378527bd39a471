/*
 * Runs timed actions of characters, one per actor at a time, with rescues as one kind of them.
 * StartInteract stores a task, Update counts it down through WaitForInteract, and the callback
 * runs if the time ends without an interruption. Completion, movement and damage all lead to
 * InterruptInteractTask, the one place that removes a task, takes the rescuer off the target and
 * informs the clients. A rescue request is checked, started as such a task with Revive as its
 * callback, and then announced.
 */
#include "battle/server/players/Interactions.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorRescue.h"
#include "data/config/GameConfigModel.h"
#include "engine/core/Guard.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/gameplay/MatchStateRecords.h"

namespace battle::server {
namespace {

using Message = net::Gameplay::MessageId;

// In metres. If the last steps and the request arrive together, the character still comes to rest.
constexpr float LastStep = 0.1F;

bool IsDown(CharacterRef character) {
  return character && character->GetIsIncapacitated() && !character->GetIsDead();
}

}  // namespace

Interactions::Interactions(const Roster& roster)
    : m_Roster(roster), m_GamePlay(roster, net::VornUdpRakNetSystemId::GamePlaySystem) {
  // Listens with the default From::Landed, so the handler can use the sender's Actor without a
  // check.
  m_GamePlay.Listen(Message::StartRescueRequest, this, &Interactions::OnStartRescueRequest);
}

bool Interactions::StartInteract(int32_t actorId, float time, std::function<void()> callback,
                                 std::function<bool()> interuptCondition, int32_t targetId) {
  const std::optional<Player> player = m_Roster.Find(actorId);
  if (!player || !player->CanAct() || IsInteracting(actorId)) return false;
  if (interuptCondition && interuptCondition()) return false;

  Task& task = *(m_InteractTaskDict[actorId] = std::make_unique<Task>());
  task.TargetId = targetId;
  task.Remaining = time;
  task.Position = player->Actor->Position();
  task.Callback = std::move(callback);
  task.InteruptCondition = std::move(interuptCondition);
  player->Actor->OnTakeDamage.Add(&task, [this, actorId](const Hit& hit) {
    // Healing arrives through the same event and must not interrupt.
    if (!hit.IsHeal) InterruptInteractTask(actorId);
  });
  if (const CharacterRef target = m_Roster.GetUserActor(targetId)) {
    target->ActorStatistics().RescuerDict.insert(actorId);
  }
  return true;
}

bool Interactions::IsRescueInVain(const Player& rescuer, CharacterRef target) {
  // Drift extends the reach: with a Reach of 2 and a drift of 0.5, a target at 2.4 can still be
  // revived, and one at 2.6 cannot.
  return target && (!IsDown(target) || Distance(rescuer.Actor->Position(), target->Position()) >
                                           VornActorRescue::Reach + rescuer.Drift(*target));
}

void Interactions::Update(float seconds) {
  // The completion of one interaction may end others, so the next one is searched for in each step.
  for (auto next = m_InteractTaskDict.begin(); next != m_InteractTaskDict.end();) {
    const int32_t actorId = next->first;
    WaitForInteract(actorId, seconds);
    // With tasks for 3, 5 and 9, if completing 3 also ends 5, the search goes on at 9.
    next = m_InteractTaskDict.upper_bound(actorId);
  }
}

void Interactions::Repeat(const Player& player) {
  for (const auto& [actorId, task] : m_InteractTaskDict) {
    net::StartRescueBroadcast start;
    start.RescuerUid = actorId;
    start.TargetUid = task->TargetId;
    // The time that is left, not the full time: 2 seconds if 3 of 5 have passed.
    start.Time = task->Remaining;
    m_GamePlay.Send(Message::StartRescueBroadcast, player.UserId, start);
  }
}

void Interactions::WaitForInteract(int32_t actorId, float seconds) {
  Task& task = *m_InteractTaskDict.at(actorId);
  task.Remaining -= seconds;
  const std::optional<Player> player = m_Roster.Find(actorId);
  // An interruption wins over a completion in the same frame, so the callback does not run if the
  // character walks off just as the time ends.
  const bool isInterrupted = !player || !player->IsStanding() ||
                             Distance(player->Actor->Position(), task.Position) > LastStep ||
                             (task.InteruptCondition && task.InteruptCondition());
  if (!isInterrupted && task.Remaining > 0) return;
  // The callback is moved out of the task first, because it may end this very task while it runs;
  // the call below then finds nothing.
  if (!isInterrupted) engine::Guard(std::exchange(task.Callback, nullptr));
  InterruptInteractTask(actorId);
}

void Interactions::InterruptInteractTask(int32_t taskId) {
  // Taking the entry out first lets a repeated call return without a second broadcast, while the
  // extracted node keeps the task alive until the end.
  const auto ended = m_InteractTaskDict.extract(taskId);
  if (!ended) return;
  net::CancelInteractBroadcast broadcast;
  broadcast.Uid = taskId;
  broadcast.TargetUid = ended.mapped()->TargetId;
  if (const CharacterRef target = m_Roster.GetUserActor(broadcast.TargetUid)) {
    target->ActorStatistics().RescuerDict.erase(taskId);
  }
  m_GamePlay.SendToAll(Message::CancelInteractBroadcast, broadcast);
}

void Interactions::Revive(CharacterRef rescuer, CharacterRef target) {
  // Other code can call this directly, so the state is checked here too: if the target is no
  // longer down, nothing is applied or sent.
  if (!IsDown(target)) return;
  target->ApplyRescue(rescuer, 0);
  net::FinishRescueBroadcast finish;
  finish.RescuerUid = rescuer->UID();
  finish.TargetUid = target->UID();
  m_GamePlay.SendToAll(Message::FinishRescueBroadcast, finish);
}

void Interactions::OnStartRescueRequest(const net::RescueRequest& request, const Player& sender) {
  const CharacterRef rescuer = sender.Actor;
  const CharacterRef target = m_Roster.GetUserActor(request.TargetUid);
  if (request.RescuerUid != sender.UserId || !IsDown(target)) return;
  if (target->PartyId() != rescuer->PartyId()) return;

  // Both functions run after this handler has returned, so they capture copies, also of the
  // sender.
  const auto revive = [=, this] { Revive(rescuer, target); };
  const auto isInVain = [=] { return IsRescueInVain(sender, target); };
  const float time = data::GameConfigModel::I().RescueTime;
  if (!StartInteract(sender.UserId, time, revive, isInVain, request.TargetUid)) return;

  net::StartRescueBroadcast start;
  start.RescuerUid = sender.UserId;
  start.TargetUid = request.TargetUid;
  start.Time = time;
  m_GamePlay.SendToAll(Message::StartRescueBroadcast, start);
}

}  // namespace battle::server

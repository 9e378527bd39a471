/*
 * Connects the parts of a match and carries it from the first message of the supervisor to the
 * handing in of the results. The match information opens the port for players, and the game mode
 * loads the map and admits those who wait. The clock then calls FillUp, StartPlay and EndMatch
 * through the callbacks bound here. The parts share Data and Users and otherwise reach each other
 * through events, so the Bind methods show who reacts to what. The supervisor is connected last,
 * when all receivers are in place.
 */
#include "battle/server/ServerMatch.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/inventory/Backpack.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/server/bots/VornBotManager.h"
#include "battle/server/loot/VornSpawnManager.h"
#include "battle/server/match/ExitCode.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battle/world/spawns/VornSpawnerSystem.h"
#include "battle/world/zone/VornPlayzoneSystemServer.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/MapTables.h"
#include "engine/core/Log.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/gameplay/SupervisorRecords.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnUdpRakNetServerModule.h"

namespace battle::server {

using framework::ZarnFramework;
using net::MatchTimeState;

ServerMatch::ServerMatch(engine::Component& owner, Ref<VornPlayzoneSystemServer> zone)
    : m_Owner(owner), Zone(zone) {
  Users.Cache().WeaponList = Weapons.All();
  // Every new inventory starts with this capacity. Later changes only affect a player's own record.
  InventoryHelper::Unlocked().BackpackUnlockCapacity = data::GameConfigModel::I().BackpackCapacity;
  // From here on the parts are only wired together. BindSupervisor comes last, because it opens
  // the connection that sets the match going.
  BindStates();
  BindPlayers();
  BindRules();
  BindSupervisor();
}

// Runs once a frame with the seconds since the last one, and passes them to those parts that count
// time themselves.
void ServerMatch::Update(float seconds) {
  Inventories.CoolDown(seconds);
  Links.Update(seconds);
  Actions.Update(seconds);
  Skills.AnnounceEndsOfCharges();
  Shops.Update();
  Drop.Update();
  Ranking.Update();
  Supervisor.TrackFrame(seconds);
}

void ServerMatch::BindSupervisor() {
  Supervisor.OnMatchInformationBroadcast = {this, &ServerMatch::OnMatchInformationBroadcast};
  Supervisor.OnGameModeHeadlessBroadcast = {this, &ServerMatch::OnGameModeHeadlessBroadcast};
  Supervisor.OnMatchStartBroadcast = {&Clock, &MatchClock::OnMatchStartBroadcast};
  Supervisor.Connect();
}

void ServerMatch::OnMatchInformationBroadcast(const net::MatchInformationBroadcast& information) {
  // The exchange returns the old value, so only the first message finds false. Later ones just
  // bring new party data and do not open the port again.
  const bool isFirst = !std::exchange(m_Requested, true);
  if (isFirst) {
    // Runs when the port is open, so the supervisor hears that the server is ready only after
    // players can reach it and the clock is running.
    const auto start = [self = Ref(this)] {
      self->Clock.Start();
      self->Supervisor.TellReady();
    };
    ServerModule().Connect(1000, net::PlayersChannel, start, [] {
      GiveUp(ExitCode::CannotStart, "it cannot open its port for players");
    });
  }
  Parties.Apply(information.PartyGameDataList);
  if (isFirst && !Parties.HasPlaceKeys()) {
    engine::LogWarning(
        "The lobby hands out no keys, so whoever knows the connection password and a player's id "
        "can take the place of that player while it is free");
  }
}

void ServerMatch::OnGameModeHeadlessBroadcast(const net::GameModeHeadlessBroadcast& mode) {
  // The mode may change only while the match is waiting. Later messages have no effect.
  if (Data.TimeState != MatchTimeState::Waiting) return;
  Data.m_MatchType = mode.MatchType;
  VornSpawnManager::I().SetMatchType(mode.MatchType);
  // Players have loaded the map on which they were admitted.
  const bool isMapInUse = Data.m_WorldMap && Users.Cache().UserDetailDict.Count() > 0;
  if (isMapInUse && mode.MapId != Data.m_MapId) {
    engine::LogWarning("The map stays, because players are already on it");
  } else if (!Map.Load(mode.MapId)) {
    return GiveUp(ExitCode::CannotStart, "there is no map " + std::to_string(mode.MapId));
  }
  Supervisor.StartReports();
  // Has to follow the loading, because players are admitted onto a particular map.
  Admission.AdmitWaiting();
}

void ServerMatch::BindStates() {
  Clock.AfterCountdown = [this] { return FillUp(); };
  Clock.HaveAllLeft = [this] { return Links.HaveAllLeft(); };
  Clock.OnDrop = {&Drop, &Landing::DropAll};
  Clock.OnMatchStart = {this, &ServerMatch::StartPlay};
  Clock.OnLanded = [] { VornBotManager::I().StartBot(false); };
  Links.OnPlayerGone.Add(&Ranking, &Elimination::CheckGameOver);
  // The routine starts as soon as the game is over, and the clock receives it as part of ending
  // the match.
  Ranking.OnGameOver.Add(this, [this] { Clock.EndMatch(m_Owner.StartRoutine(HandInResults())); });
}

engine::Routine ServerMatch::HandInResults() {
  // The upload runs beside the wait below, and both use the same limit. The wait ends early once
  // no user is without a result.
  const auto upload = m_Owner.StartRoutine(Upload.SendMatchResult(MatchClock::LongestWait));
  const double giveUpAt = engine::Time::Now() + MatchClock::LongestWait;
  co_await engine::Until([=, this] {
    return Supervisor.UsersWithoutResults().empty() || engine::Time::Now() >= giveUpAt;
  });
  for (const int32_t userId : Supervisor.UsersWithoutResults()) {
    const auto member = Parties.GetDataMemberPartyByUserId(userId);
    // Bots and users without a party entry have no rewards to lose, so they are not reported.
    if (!member || member->UserGameData->Data->IsBot) continue;
    engine::LogError(engine::Format(
        "User {0} loses the rewards, because the supervisor has not taken the result", userId));
  }
  // The wait above can end before the upload does, so the routine stays until that has finished
  // too.
  co_await upload;
}

// Bots replace the players who have not come by the end of the countdown or have chosen to leave.
engine::Routine ServerMatch::FillUp() {
  RemoveAbsent();
  Zone->OnStartShirnk = {&VornBotManager::I(), &VornBotManager::SetConditionSafeZone};
  // This can take several frames, in which more players may leave. That is why the absent are
  // removed both before and after it.
  co_await Bots.GenerateBot();
  RemoveAbsent();  // who has left meanwhile
}

void ServerMatch::RemoveAbsent() {
  for (const int32_t userId : Links.UsersWhoLeft()) Parties.OnUserLeft(userId);
  // Collected after the removals, so that the map's party dictionary keeps only those who are
  // still registered.
  std::vector<int32_t> present;
  for (const auto& [userId, detail] : Users.Cache().UserDetailDict) present.push_back(userId);
  ZarnFramework::GetSystem<VornMapSystem>()->CleanUpPartyDictionary(present);
}

// Needs a loaded map, since both the zone and the spawn points are taken from it.
void ServerMatch::StartPlay() {
  Parties.SendAllPartyInfoBroadcast(std::nullopt);
  Zone->StartCountDown(*Data.m_WorldMap);
  ZarnFramework::GetSystem<VornSpawnerSystem>()->GenerateSpawnPoint(Data.m_WorldMap->SpawnPoints);
}

void ServerMatch::BindPlayers() {
  Users.HasLanded = [this](const Player& player) { return Drop.HasLanded(player); };
  // The server module does not belong to the match, so the callback holds a Ref to the roster.
  // While the roster exists, only registered addresses hear broadcasts.
  ServerModule().HearsBroadcasts = [users = Ref(&Users)](const net::SystemAddress& address) {
    return !users || users->IsRegistered(address);
  };
  Admission.IsPartyOut = [this](int32_t roomId) { return Ranking.IsOut(roomId); };
  Admission.OnCharacterLoaded.Add(this, &ServerMatch::SetupActorCallback);
  Admission.OnRegistered.Add(&Links, &Connections::OnUserRegister);
  // A returning player passes through two events: Links lets go of the old connection, and its
  // OnLetGo then has Skills release the buttons.
  Admission.OnReturning.Add(&Links, &Connections::LetGo);
  Links.OnLetGo.Add(&Skills, &SkillRequests::ReleaseButtons);
  Admission.OnUserRemoved.Add(&Clock, &MatchClock::OnUserRemoved);
  Parties.OnUserLeft.Add(&Watchers, &Spectators::StopWatching);
  Parties.OnUserLeft.Add(&Admission, &Registration::RemoveUser);
  // The match is called off when the last player has left the parties.
  Parties.OnUserLeft.Add(this, [this](int32_t) {
    if (Parties.Players().Count() == 0) Clock.CallOff();
  });
  Watchers.OnWatched.Add(Zone.Get(), &VornPlayzoneSystemServer::RepeatWhetherOutside);
  // A player who resumes has missed earlier messages, so each of these parts repeats its own
  // share.
  Returns.OnResumed.Add(&Admission, &Registration::RepeatLeavers);
  Returns.OnResumed.Add(&Ranking, &Elimination::RepeatResult);
  Returns.OnResumed.Add(&Drop, &Landing::RepeatChoices);
  Returns.OnResumed.Add(&Actions, &Interactions::Repeat);
}

// The order matters: a death first leaves its loot, then is credited, and only then may end the
// match.
void ServerMatch::SetupActorCallback(const Player& player) {
  CombatSystem& combat = CombatSystem::I();
  player.Actor->OnDead.Add(&VornSpawnManager::I(), &VornSpawnManager::OnPlayerDead);
  player.Actor->OnDead.Add(&combat, &CombatSystem::DistributeKillAndExperience);
  Ranking.Watch(player);
  // Cleared first, so that CombatSystem is the only receiver, whatever was bound before.
  player.Actor->ActorSkill().OnSkillInterrupt.Clear();
  player.Actor->ActorSkill().OnSkillInterrupt.Add(&combat, &CombatSystem::OnSkillInterrupt);
  // Those loaded before the start are served by StartPlay. A later one has missed that, so the
  // landing and the party broadcast are made up for here.
  if (Data.IsBefore(MatchTimeState::MatchStart)) return;
  Drop.DropLate(player);
  Parties.SendAllPartyInfoBroadcast(std::nullopt);
}

void ServerMatch::BindRules() {
  CombatSystem::I().IsZeroCooldown = false;
  // Commands of players and bots end in the same SkillCommand, so the same rules hold for both.
  CombatSystem::I().SetCallbackSkillCommand({&Skills, &SkillRequests::SkillCommand});
  VornBotManager::I().SetCallbackSkill({&Skills, &SkillRequests::SkillCommand});

  VornSpawnManager::I().Serve(Users, Loot);
  Items.OnDrop.Add(&VornSpawnManager::I(), &VornSpawnManager::SpawnPlayerItem);
  VornSkillManager::I().OnGeneratePickUpItemRequest.Add(
      this, [this](Shared<net::SlotData> slot, int32_t userId) {
        Items.GeneratePickupItemRequest(*slot, userId);
      });
  VornSkillManager::I().OnInventoryDropItemRequest.Add(
      this, [this](const net::DropItemRequest& loss, int32_t userId) {
        // The user has to be in the roster at this point. If the slot is empty, nothing is
        // dropped.
        const Player victim = Users.Find(userId).value();
        const auto stack =
            Backpack(*victim.Detail->Inventory).At(loss.InventorySource, loss.SlotId);
        if (stack) Items.Drop(victim, stack, loss.Quantity, loss.IsSpawn);
      });
}

}  // namespace battle::server

#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "../hall/School.h"
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/client/BattleLink.h"
#include "battle/server/ServerMatch.h"
#include "battle/server/VornControllerBattleGround.h"
#include "battleground/MatchSession.h"
#include "battleground/PlayerSide.h"
#include "battleground/VornControllerBattleGround.h"
#include "battleground/VornControllerBattleGroundPlayer.h"
#include "battleground/hud/HudVisibility.h"
#include "data/cache/VornUserCache.h"
#include "data/masterdata/Rows.h"
#include "data/tables/MapTables.h"
#include "engine/core/Application.h"
#include "engine/core/Scene.h"
#include "engine/math/Random.h"
#include "hall/BattleConnection.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/inventory/SlotData.h"
#include "net/protocol/lobby/RoomRecords.h"
#include "net/transport/Channels.h"
#include "social/party/OngoingMatch.h"

namespace battle::client {
class OwnInventory;
}  // namespace battle::client

namespace data {
class GameConfigModel;
}  // namespace data

namespace battleground {

using hall::Phone;

struct Lineup {
  std::vector<std::vector<Phone*>> Parties;
  std::vector<Phone*> Observers;
  std::vector<Phone*> Late;  // members of the parties who do not join with the others
  int32_t Bots = 0;
  // Changes the battle server's settings and its row of the map table.
  std::function<void(data::GameConfigModel&, data::WorldMap&)> Configure;
};

// Complete clients that play on the real battle server. Calling Server makes its application the
// current one, just as the operations of a phone do for that phone.
class Battle : public hall::School {
 public:
  static int32_t IdOf(Phone& phone) {
    phone.Use();
    return data::UserCache()->CurrentCharacterFullData()->Data->UserId;
  }

  // Moves the phones from the hall to the waiting area of a new match.
  void OpenMatch(const Lineup& lineup) {
    std::vector<Phone*> phones = lineup.Observers;
    for (const auto& party : lineup.Parties)
      phones.insert(phones.end(), party.begin(), party.end());
    std::erase_if(phones, [&](Phone* phone) { return std::ranges::count(lineup.Late, phone) > 0; });
    StartBattleServer(lineup);
    for (Phone* phone : phones) {
      phone->Use();
      if (std::ranges::count(lineup.Observers, phone) > 0)
        data::UserCache()->PlayerState = net::EnterMode::Observer;
      Join(*phone);
    }
    for (Phone* phone : phones) {
      Await(*phone, "the match does not load",
            [&] { return Session(*phone) != nullptr && Session(*phone)->State.m_IsLoggedIn; });
    }
  }
  // Connects a phone to the running battle server, as the hall does.
  void Join(Phone& phone) {
    phone.Use();
    const auto known = m_Addresses.find(IdOf(phone));
    const std::string address = known == m_Addresses.end() ? "127.0.0.1" : known->second;
    social::OngoingMatch::Begin({address, m_Port, 0});
    hall::SetBattleAddress(address, m_Port);
    battle::client::ClientModule()->Connect(
        net::BattleChannel, [] { hall::OpenBattleLayer(""); }, [] {});
  }
  void AwaitLanding(Phone& phone) {
    Await(phone, "nobody lands", [&] {
      const MatchSession* session = Session(phone);
      return session != nullptr && session->State.m_IsLoggedIn &&
             !session->Visibility.IsAny(OutOfMatch | Sparring);
    });
    phone.Wait(0.2);  // until the server knows
  }
  void Await(Phone& phone, const std::string& otherwise, const std::function<bool()>& condition,
             double seconds = 90) {
    if (!phone.WaitFor(condition, seconds))
      throw std::runtime_error(otherwise + "\n" + phone.Log + "\nThe server:\n" + m_BattleLog);
  }

  // None if the phone is not in a match.
  static MatchSession* Session(Phone& phone) {
    phone.Use();
    const auto controller = engine::FindFirst<VornControllerBattleGround>();
    return controller ? controller->Session() : nullptr;
  }
  static battle::client::OwnInventory& Inventory(Phone& phone) {
    phone.Use();
    return engine::FindFirst<VornControllerBattleGroundPlayer>()->Player()->Inventory;
  }
  static battle::VornActorCharacter& Self(Phone& phone) {
    phone.Use();
    return *battle::LocalCharacter();
  }

  battle::server::ServerMatch& Server() {
    m_Current.emplace(*m_BattleServer);
    return *engine::FindFirst<battle::server::VornControllerBattleGround>()->Match();
  }
  battle::VornActorCharacter& OnServer(Phone& phone) {
    const int32_t userId = IdOf(phone);
    Server();
    return *battle::FindCharacter(userId);
  }
  // There is no message for this, so the position is set on the server and on every phone.
  void Place(Phone& phone, float x, float z) {
    const auto warp = [x, z, userId = IdOf(phone)] {
      const battle::CharacterRef actor = battle::FindCharacter(userId);
      if (!actor) return;
      actor->WarpTo({x, 0, z});
      actor->UpdatePosition();
    };
    Server();
    warp();
    for (Phone& each : m_Phones) {
      if (Session(each) != nullptr) warp();
    }
    phone.Wait(1.5);
  }
  void Give(Phone& phone, int32_t itemId, net::ItemGroupType group, int32_t quantity = 1) {
    const int32_t userId = IdOf(phone);
    Server().Items.GeneratePickupItemRequest(
        {net::InventorySource::Backpack, 0, itemId, group, quantity, 0}, userId);
    phone.Wait(0.3);
  }
  // If the damage is high enough, the first call knocks the player down and the second one kills.
  void Strike(Phone& victim, Phone* attacker = nullptr, int32_t damage = 1'000'000) {
    const battle::ActorRef caster = attacker != nullptr ? &OnServer(*attacker) : nullptr;
    const battle::ActorRef target = &OnServer(victim);
    battle::CombatSystem::I().PerformApplyDamage(
        target, {.Caster = caster, .Net = damage, .SkillId = 501, .IsIgnoreImmune = true});
    victim.Wait(0.3);
  }

 private:
  void StartBattleServer(const Lineup& lineup) {
    const auto describe = [this](int32_t partyId, const std::vector<Phone*>& members,
                                 net::EnterMode mode) {
      std::vector<int32_t> userIds;
      for (Phone* member : members) {
        userIds.push_back(IdOf(*member));
        // The first matches take place on a smaller map.
        Lobby().ProfileOf(userIds.back()).MatchCount = peer::Matches::FirstMatches;
      }
      return Lobby().Get<peer::Matches>().DescribeParty(partyId, userIds, mode);
    };
    peer::Matches::Plan plan;
    for (const auto& party : lineup.Parties) {
      plan.Parties.push_back(
          describe(int32_t(plan.Parties.size()) + 1, party, net::EnterMode::Player));
    }
    if (!lineup.Observers.empty())
      plan.Parties.push_back(describe(1000, lineup.Observers, net::EnterMode::Observer));
    plan.OnFound = [](int32_t) {};
    plan.OnStart = [this](int32_t userId, const std::string& address, uint16_t port) {
      m_Addresses[userId] = address;
      m_Port = port;
    };
    plan.OnFailed = [](int32_t) {};

    peer::Matches& matches = Lobby().Get<peer::Matches>();
    matches.SecondsToGetReady = 0;
    matches.CountdownTime = 4;
    const auto launcher = BattleServers([lineup](data::GameConfigModel& config) {
      engine::Local<engine::Random>().Seed(1);
      config.MaxBotGenerate = lineup.Bots;
      config.ParachuteDelayTime = 4;
      config.BehaviorIdleTime1 = 1000;
      if (lineup.Configure) lineup.Configure(config, *data::FindRow<data::WorldMap>(1));
    });
    matches.UseLauncher(launcher).Patience.Match = 1e5;  // a survey takes hours
    m_Port = 0;
    matches.Open(std::move(plan));
    Await(
        *lineup.Parties.at(0).at(0), "no battle server starts", [this] { return m_Port != 0; },
        600);
  }

  std::map<int32_t, std::string> m_Addresses;  // with the keys of the players
  uint16_t m_Port = 0;
};

}  // namespace battleground

/*
 * Tests the caches for the user, the game mode and the party, mainly for what is left after a
 * value is replaced, cleared or out of date. Each test creates its own caches, while the fixture
 * keeps an application in scope.
 */
#include <gtest/gtest.h>

#include "data/cache/VornGameModeLocalCache.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Application.h"
#include "engine/core/Object.h"

namespace data {
namespace {

class UserCacheTest : public testing::Test {
 protected:
  engine::Application m_Application;
  engine::Application::Scope m_Scope{m_Application};
};

TEST_F(UserCacheTest, FindsActorsByIdAndKind) {
  VornUserCache cache;
  ActorRef actor = engine::Object::Create("a")->AddComponent<framework::ZarnBaseActor>();
  ActorRef monster = engine::Object::Create("m")->AddComponent<framework::ZarnBaseActor>();
  cache.ActorDict.Add(5, actor);
  cache.MonsterDict.Add(5, monster);
  // The second argument is the kind: 1 finds the entry of ActorDict, 2 that of MonsterDict, and 4
  // finds neither.
  EXPECT_EQ(cache.GetActorFromCache(5, 1), actor);
  EXPECT_EQ(cache.GetActorFromCache(5, 2), monster);
  EXPECT_FALSE(cache.GetActorFromCache(5, 4));
  actor->GetObject().DestroyNow();
  // Nothing here has removed id 5 from the dictionary, so the lookup has to come out empty because
  // the object is gone.
  EXPECT_FALSE(cache.GetUserActor(5));
}

TEST_F(UserCacheTest, KnowsTheUserAndThePreviousCharacter) {
  VornUserCache cache;
  auto detail = engine::Shared<net::UserFullDetail>::New();
  detail->Data = engine::Shared<net::UserDetail>::New();
  detail->Data->UserId = 9;
  cache.SetFullDetail(detail);
  EXPECT_EQ(cache.UserId(), 9);
  cache.SetFullDetail(nullptr);
  EXPECT_TRUE(cache.UserId() == -1 && !cache.Detail());

  auto first = engine::Shared<net::UserFullData>::New(),
       second = engine::Shared<net::UserFullData>::New();
  first->Data = engine::Shared<net::UserData>::New();
  first->Data->UserFriendsList = {engine::Shared<net::UserFriend>::New()};
  cache.SetCurrentCharacterFullData(first);
  cache.SetCurrentCharacterFullData(second);
  cache.UserDetailDict.Add(1, detail);
  cache.ClearInGameInfo();
  // The second character has replaced the first. Clearing the match drops the user details but
  // keeps the friend that came with the first character.
  EXPECT_EQ(cache.PreviousCharacterFullData(), first);
  EXPECT_EQ(cache.FriendDict.Count(), 1);
  EXPECT_EQ(cache.UserDetailDict.Count(), 0);
}

TEST_F(UserCacheTest, GameModesOfOldVersionsStartAfresh) {
  VornGameModeLocalCache cache;
  cache.Save(net::GameMode(3, 1, 7, 2, 4));
  // Another cache object has to find what the first one saved.
  VornGameModeLocalCache next;
  EXPECT_TRUE(next.Load());
  next.UpdateVersion();
  EXPECT_EQ(next.GetGameMode()->MapId, 7);
  // With the current version, UpdateVersion has left map 7 alone. Version 0 makes it replace the
  // saved mode with the default one.
  next.Data.CacheVersion = 0;
  next.UpdateVersion();
  EXPECT_TRUE(next.Data.ModeId == 1 && next.Data.TeamSize == ZarnTeamSize::Party);
}

TEST_F(UserCacheTest, APlayerWithoutAPartyIsTheOwnLeader) {
  VornPartySetupCache party;
  party.SelfData = engine::Shared<net::UserData>::New();
  party.OwnerId = 3;
  EXPECT_TRUE(party.IsInParty() && !party.IsOwner());
  party.Reset();
  EXPECT_TRUE(!party.IsInParty() && party.IsOwner());
}

}  // namespace
}  // namespace data

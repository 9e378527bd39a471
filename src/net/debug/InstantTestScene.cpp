/*
 * Prepares a test scene behind a loading object: it waits for the user cache, puts a minimal male
 * character into it and then runs the registered steps one after another.
 */
#include "net/debug/InstantTestScene.h"

#include "engine/reflect/Describe.h"
#include "net/cache/VornUserCache.h"

namespace net {

REGISTER_CLASS(InstantTestScene, "Zarn.Vorn.Debug.InstantTestScene");

std::vector<InstantTestScene::Step>& InstantTestScene::Preparations() {
  return engine::Local<std::vector<Step>>();
}

void InstantTestScene::OnStart() {
  if (Loading) Loading->SetActive(true);
  StartRoutine(Prepare());
}

engine::Routine InstantTestScene::Prepare() {
  co_await engine::Until([] { return bool(UserCache()); });
  auto character = Shared<UserFullData>::New();
  character->Data = Shared<UserData>::New();
  character->Data->Gender = uint8_t(CharacterGender::Male);
  character->Data->Appearance = Shared<UserAppearance>::New();
  // The character is set before the steps run, so they can rely on it.
  UserCache()->SetCurrentCharacterFullData(character);
  // The loop walks a copy, because a step can suspend and the shared list may change meanwhile.
  for (const Step& step : std::vector(Preparations())) co_await step(*this);
  co_await engine::Seconds(1);
  if (Loading) Loading->SetActive(false);
}

}  // namespace net

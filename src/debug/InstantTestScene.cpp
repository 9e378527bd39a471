#include "debug/InstantTestScene.h"

#include "data/cache/VornUserCache.h"
#include "engine/reflect/Describe.h"

namespace debug {

REGISTER_CLASS(InstantTestScene, "Zarn.Vorn.Debug.InstantTestScene");

std::vector<InstantTestScene::Step>& InstantTestScene::Preparations() {
  return engine::Local<std::vector<Step>>();
}

void InstantTestScene::OnStart() {
  if (Loading) Loading->SetActive(true);
  StartRoutine(Prepare());
}

engine::Routine InstantTestScene::Prepare() {
  co_await engine::Until([] { return bool(data::UserCache()); });
  auto character = engine::Shared<net::UserFullData>::New();
  character->Data = engine::Shared<net::UserData>::New();
  character->Data->Gender = uint8_t(net::CharacterGender::Male);
  character->Data->Appearance = engine::Shared<net::UserAppearance>::New();
  data::UserCache()->SetCurrentCharacterFullData(character);
  for (const Step& step : std::vector(Preparations())) co_await step(*this);
  co_await engine::Seconds(1);
  if (Loading) Loading->SetActive(false);
}

}  // namespace debug

/*
 * Prepares a scene that is started on its own. OnStart shows the loading picture and launches
 * Prepare, a routine in which each awaited step finishes before the next begins.
 */
#include "debug/InstantTestScene.h"

#include "data/cache/VornUserCache.h"
#include "data/masterdata/DatabaseSystem.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/ZarnBaseLayer.h"

namespace debug {

REGISTER_CLASS(InstantTestScene, "Zarn.Vorn.Debug.InstantTestScene");

void InstantTestScene::OnStart() {
  if (Loading) Loading->SetActive(true);
  StartRoutine(Prepare());
}

engine::Routine InstantTestScene::Prepare() {
  // The cache must exist first, because the character is stored in it below.
  co_await engine::Until([] { return bool(data::UserCache()); });
  const auto database = framework::ZarnFramework::GetSystem<data::DatabaseSystem>();
  co_await database->LoadLocalVersionFile();
  co_await database->LoadServerVersionFile();
  auto character = engine::Shared<net::UserFullData>::New();
  character->Data = engine::Shared<net::UserData>::New();
  character->Data->Gender = uint8_t(net::CharacterGender::Male);
  character->Data->Appearance = engine::Shared<net::UserAppearance>::New();
  data::UserCache()->SetCurrentCharacterFullData(character);
  // The controller starts only after the tables' versions and the character are in place. Without
  // a controller, this step is skipped.
  if (const auto controller = GetObject().GetComponent<framework::ZarnBaseLayer>()) {
    co_await controller->StartRoutine(controller->Initialize());
  }
  co_await engine::Seconds(1);
  if (Loading) Loading->SetActive(false);
}

}  // namespace debug

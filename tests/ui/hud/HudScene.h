/*
 * Runs the HUD's screens in an offline arena so that tests can open, touch, read and photograph
 * them. The constructor starts the arena, loads the tables of one language and adds the player's
 * own character. Open then creates a screen from its prefab and steps frames until it is loaded.
 * Touches and keys are fed into the engine's input and followed by frames in the same call, so a
 * test can check the outcome as soon as the call returns.
 */
#pragma once

#include <cstdlib>
#include <string>

#include "../../battle/Arena.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/MapTables.h"
#include "data/tables/ProgressionTables.h"
#include "data/tables/ShopTables.h"
#include "engine/content/Assets.h"
#include "engine/core/Scene.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Texture.h"
#include "engine/input/Input.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "ui/hud/map/VornLayerMinimap.h"

namespace ui {

// The real screens of the HUD with an offline arena, and functions to touch them.
class HudScene : public battle::Arena {
 public:
  static constexpr int32_t Me = 1, Mate = 2, Foe = 3;
  static constexpr int32_t MapSize = 240;

  explicit HudScene(bool hasDisplay = false, const std::string& language = "en")
      : Arena({.Plays = battle::Role::Standalone,
               .Size = MapSize,
               .MoreServices = {"Zarn.Vorn.Actor.ActorDresser", "Zarn.Vorn.Sound.VornSoundSystem",
                                "Zarn.Core.Dialog.ZarnDialogSystem"},
               .IsHeadless = !hasDisplay}) {
    const auto texts = framework::ZarnFramework::GetSystem<data::LocalizeSystem>();
    // The tables below come from the folder that the argument names, but the language system has
    // to be switched separately. For anything but th it keeps its own setting.
    if (language == "th") texts->SwitchLanguage(framework::Culture::TH);
    Load<data::Localization, data::AccountProgression, data::AlchemyDetail, data::AlchemyMain,
         data::ColorPalette, data::ProgressionBenefit, data::QuickChatMessage, data::Shop>(
        language);
    texts->Initialize();
    if (hasDisplay) engine::Graphics::Current().IsDrawing = false;
    for (const auto& scaler : engine::FindAll<engine::CanvasScaler>()) {
      scaler->ReferenceResolution = {1280, 720};
    }
    // This is half of MapSize on both ground axes, so the character starts in the middle.
    // OpenMinimap follows Own and needs it to be set.
    Own = &AddCharacter(Me, 1, {120, 0, 120});
  }

  // Opens a screen by its path, which is relative to Prefab/Layer.
  template <class Screen>
  Screen& Open(const std::string& path) {
    // The callback writes to this local variable, so the loading loop has to end before the
    // function returns. Screen must be the class that the prefab carries, because the cast is
    // dereferenced at once.
    engine::Ref<framework::ZarnBaseDialog> screen;
    const auto dialogs = framework::ZarnFramework::GetSystem<framework::ZarnDialogSystem>();
    dialogs->CommandCreate("Prefab/Layer/" + path, false, true, [&](auto made) { screen = made; });
    while (!dialogs->IsFinishedAllLoading()) Step();
    return *screen.As<Screen>();
  }
  template <class Screen>
  Screen& OpenBattle(const std::string& name) {
    return Open<Screen>("BattleGround/VornLayer" + name);
  }
  VornLayerMinimap& OpenMinimap() {
    auto& map = Open<VornLayerMinimap>("Minimap/VornLayerMinimap");
    map.Init();
    map.SetMap(MapPicture(), MapPicture(), MapSize, MapSize, {}, 8);
    map.SetMainTarget(&Own->GetObject());
    map.SetParty(Map().GetPartyMember(Me));
    return map;
  }
  static engine::Shared<engine::Sprite> MapPicture() {
    return engine::Assets::Current().Load<engine::Sprite>("Picture/Map/SchoolGrounds");
  }

  // Returns the first element with this name or path, at any depth.
  static engine::Object& Find(const engine::Component& screen, std::string_view name) {
    // The lookup starts again from each element with a RectTransform, so a path such as
    // PingPanel/Loot may begin at any depth.
    for (const auto& rect :
         screen.GetObject().GetComponentsInChildren<engine::RectTransform>(true)) {
      if (const auto found = rect->GetObject().Find(name)) return *found;
    }
    // A wrong name ends the test here and is named in the exception, so callers get a reference
    // and need no null check.
    throw std::out_of_range(std::string(name));
  }
  static engine::Vector2 MiddleOf(engine::Object& element) {
    return element.ToWorld(engine::Vector3(engine::RectOf(element).GetRect().Center())).XY();
  }
  static const std::string& TextOf(const engine::Component& screen, std::string_view name) {
    return Find(screen, name).GetComponent<engine::Label>()->Text;
  }

  // Same as Run, which is ambiguous in a test fixture.
  void Play(double seconds) { Run(seconds); }
  void Touch(engine::TouchPhase phase, engine::Vector2 point, int finger = 0) {
    engine::Input::Current().FeedTouch(finger, phase, point);
    Step();
  }
  void Tap(engine::Object& element) {
    // The middle is worked out again for the release, as the element may move in the frame
    // between.
    Touch(engine::TouchPhase::Began, MiddleOf(element));
    Touch(engine::TouchPhase::Ended, MiddleOf(element));
  }
  void SetKey(engine::Key key, bool isDown) {
    engine::Input::Current().FeedKey(key, isDown);
    Run(2 * Frame);
  }

  // Returns the folder in UI_PICTURES, or null.
  static const char* Pictures() { return std::getenv("UI_PICTURES"); }
  void TakePicture(const std::string& name) {
    if (Pictures() == nullptr || engine::Application::Current().IsHeadless()) return;
    engine::Graphics::Current().IsDrawing = true;
    Step();
    engine::SaveFrame(std::string(Pictures()) + "/" + name + ".png");
    engine::Graphics::Current().IsDrawing = false;
  }

  battle::CharacterRef Own;

 protected:
  template <class... Rows>
  void Load(const std::string& language) {
    static const auto files = peer::PublishMasterData("content/MasterData");
    const auto database = framework::ZarnFramework::GetSystem<data::DatabaseSystem>();
    // The null pointer only carries the row type and is never dereferenced.
    const auto read = [&]<class Row>(Row*) {
      const std::string name(engine::Class::Of(typeid(Row))->ShortName());
      for (const auto& [path, rows] : files) {
        // For a class with the short name Shop and the language en, the path must end in
        // /en/Shop.json. A table without such a file is skipped without an error.
        if (!path.ends_with("/" + language + "/" + name + ".json")) continue;
        // Stepping with no time drives the routine to its end, so one table is complete before the
        // next is read.
        const auto reading = database->StartRoutine(database->ReadMasterDataFromString<Row>(rows));
        while (reading.IsRunning()) Step(0);
      }
    };
    (read(static_cast<Rows*>(nullptr)), ...);
  }
};

}  // namespace ui

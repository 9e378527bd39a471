#pragma once

#include "../hall/HallTest.h"
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "engine/text/Hash.h"

namespace tutorial {

// A player in a mode without a battle server. A test can offer a patch.
class OfflineTest : public hall::HallTest {
 protected:
  static constexpr const char* PatchFiles = "/StandaloneLinux64/1/";

  battle::VornActorCharacter& Self() {
    m_Phone->Use();
    return *battle::LocalCharacter();
  }
  // Returns the living monsters, or only those of one kind.
  std::vector<battle::MonsterRef> Monsters(int32_t monsterId = 0) {
    m_Phone->Use();
    std::vector<battle::MonsterRef> found;
    for (const auto& [uid, actor] : data::UserCache()->MonsterDict) {
      const battle::MonsterRef monster = battle::FindMonster(uid);
      const bool fits = monsterId == 0 || monster->MonsterDetail->MonsterId == monsterId;
      if (fits && !monster->GetIsDead()) found.push_back(monster);
    }
    return found;
  }
  void TapIfThere(const char* what) {
    if (m_Phone->CanTap(what)) m_Phone->TapAt(MiddleOf(*m_Phone->Find(what)));
  }
  static engine::Vector2 MiddleOf(engine::Object& element) {
    const auto corners = engine::RectOf(element).WorldCorners();
    return {(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2};
  }
  // Drags a finger across an element and stops before lifting it.
  void Swipe(const char* what, engine::Vector2 way) {
    const engine::Vector2 start = m_Phone->Reach(what);
    engine::Input::Current().FeedTouch(0, engine::TouchPhase::Began, start);
    for (const float share : {0.1f, 0.25f, 1.0f}) {
      m_Phone->Wait(0.1);
      engine::Input::Current().FeedTouch(0, engine::TouchPhase::Moved, start + way * share);
    }
    m_Phone->Wait(0.3);
    engine::Input::Current().FeedTouch(0, engine::TouchPhase::Ended, start + way);
    m_Phone->Wait(0.05);
  }
  // Walks one step towards the place. Returns whether it is reached.
  bool StepTo(engine::Vector3 place, float near = 0.7f) {
    const engine::Vector2 way = (place - Self().Position()).XZ();
    if (way.Length() < near) return true;
    m_Phone->Drag("ControllerBackground", way.Normalized() * 90, std::min(way.Length() / 8, 0.5f));
    return false;
  }

  // Signs in and accepts a patch with one file. The file is held back until the test changes the
  // web server's simulated errors.
  void SignInWithAPatch() {
    const std::string bytes = "goods";
    Write("content/Config/Zarn.Core.Patcher.ZarnPatcherConfig.xml",
          "<ZarnPatcherConfig isUse='true'/>");
    Write(std::string("web") + PatchFiles + "shop", bytes);
    Write("web/StandaloneLinux64/PatcherServer.xml",
          engine::Format("<Patch Project='School' Action='0' Version='1'><File Path='' Name='shop' "
                         "Version='1' Byte='{0}' Crc='{1}' State='Basic'/></Patch>",
                         bytes.size(), engine::Crc32(bytes)));
    m_Web.Make({.Path = PatchFiles, .IsHeld = true});
    m_Phone = &AddPhone();
    m_Phone->SignIn();
    // The game stops waiting for a slow patch host, so the simulated time must not run faster than
    // the real one.
    const double frame = std::exchange(m_Frame, 0.002);
    AwaitWeb([&] { return m_Phone->Shows("VornLayerConfirmPopup"); });
    m_Frame = frame;
    m_Phone->Tap("VornLayerConfirmPopup/ConfirmButton");
  }
  // Waits for something that needs the web server, and therefore real time.
  bool AwaitWeb(const std::function<bool()>& condition) {
    const auto rested = [&] {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      return condition();
    };
    return m_Phone->WaitFor(rested, 600);
  }

  hall::Phone* m_Phone = nullptr;
};

}  // namespace tutorial

// The tour's steps that show texts and pictures, and those that only mark its progress.

#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/sound/SoundManager.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "online/requests/RequestGuard.h"
#include "social/party/PartySetupManager.h"
#include "tutorial/tour/Overlay.h"
#include "tutorial/tour/TourStep.h"
#include "ui/common/guides/AssetPopupBanner.h"
#include "ui/common/guides/InputOverlays.h"
#include "ui/common/guides/VornLayerNPCDialog.h"
#include "ui/common/guides/VornLayerScreenGuideBanner.h"

namespace tutorial {
namespace {

using data::LocalizeSystem;
using engine::Routine;
using engine::Time;
using framework::SoundManager;
using framework::SoundType;

class VornStepNPCFullDialog : public TourStep {
 public:
  FIELDS(BASE(TourStep), m_NpcName, m_HeaderLocalKey, m_DialogLocalKeys, m_TimeSkip, m_AudioClips)

 private:
  Routine Play() override {
    // Nothing else must look as if it wanted a tap.
    const Overlay<ui::VornLayerDummyButton> shade("Common/VornLayerDummyButton");
    const Overlay<ui::VornLayerNPCDialog> guide("NPCDialog/VornLayerNPCDialog");
    co_await guide.HasCome();
    if (!guide) co_return;
    std::vector<std::string> lines;
    for (const std::string& key : m_DialogLocalKeys) lines.push_back(LocalizeSystem::Get(key));
    const auto isOver = std::make_shared<bool>();
    guide->Init();
    guide->CallNPCFullDialog(
        m_HeaderLocalKey.empty() ? engine::EnumText(m_NpcName)
                                 : LocalizeSystem::Get(m_HeaderLocalKey),
        std::move(lines), m_NpcName, m_TimeSkip, [isOver] { *isOver = true; },
        [clips = m_AudioClips](int line) { Speak(clips, line); });
    while (!*isOver) co_await engine::NextFrame();
    SoundManager::StopAudio(SoundType::VoiceOver);
    Done();
  }

  // If a line has no clip, the previous one keeps playing.
  static void Speak(const std::vector<engine::Shared<engine::AudioClip>>& clips, int line) {
    if (line >= int(clips.size()) || !clips[std::size_t(line)]) return;
    SoundManager::StopAudio(SoundType::VoiceOver);
    SoundManager::PlayAudio(SoundType::VoiceOver, clips[std::size_t(line)], false);
  }

  ui::NPCName m_NpcName = {};
  std::string m_HeaderLocalKey;
  std::vector<std::string> m_DialogLocalKeys;
  float m_TimeSkip = 0;  // how long each line stays; 0 waits for a tap
  std::vector<engine::Shared<engine::AudioClip>> m_AudioClips;
};
REGISTER_TOUR_STEP(VornStepNPCFullDialog);

// Shows a page of the screen guide until the player closes it.
class VornStepScreenGuide : public TourStep {
 public:
  FIELDS(BASE(TourStep), m_Assets)

 private:
  virtual float Delay() const { return 0; }
  // Returns whether it is too late for the guide. It is then closed, or not shown at all.
  virtual bool IsLate() const { return false; }

  Routine Play() override {
    Done();
    const Overlay<ui::VornLayerScreenGuideBanner> banner("PopupBanner/VornLayerScreenGuideBanner",
                                                         framework::Hidden);
    co_await banner.HasCome();
    if (Delay() > 0) co_await engine::Seconds(Delay());
    if (!banner || m_Assets.empty() || IsLate()) co_return;
    const int language = int(framework::Settings()->Data.Language) - 1;
    const auto& pages = m_Assets[std::size_t(std::clamp(language, 0, int(m_Assets.size()) - 1))];
    if (pages) banner->DialogShow(pages, 0);
    while (banner && banner->IsVisible() && !IsLate()) co_await engine::NextFrame();
  }

  // One entry per language, in the order of Culture. If a language is missing, the last entry is
  // used.
  std::vector<engine::Shared<ui::AssetPopupBanner>> m_Assets;
};
REGISTER_TOUR_STEP(VornStepScreenGuide);

// Shown while the match waits for other players. It closes before the player has to choose a class,
// because that choice has a time limit.
class VornStepScreenGuideBattleLobby : public VornStepScreenGuide {
 public:
  FIELDS(BASE(VornStepScreenGuide), m_StateCloseAuto)

 private:
  // Avoids a short flash if there is nobody to wait for.
  float Delay() const override { return 1; }
  bool IsLate() const override { return data::UserCache()->TimeState >= m_StateCloseAuto; }

  net::MatchTimeState m_StateCloseAuto = net::MatchTimeState::MatchCountdown;
};
REGISTER_TOUR_STEP(VornStepScreenGuideBattleLobby);

// Stops the player from cancelling the search for a match that an earlier step has started. If the
// search takes long, it can be cancelled after all. If it does not begin, the player can start it
// again.
class VornStepFindMatch : public TourStep {
 public:
  FIELDS(BASE(TourStep))

 private:
  static constexpr double SecondsToTrust = 60;

  Routine Play() override {
    const auto& party = social::PartySetupManager::I();
    const double start = Time::UnscaledNow();
    bool hasBegun = false;
    while (!party.HasMatch()) {
      const double seconds = Time::UnscaledNow() - start;
      const bool isFinding = party.IsFindingMatch();
      if (std::exchange(hasBegun, hasBegun || isFinding) && !isFinding) co_return OnBlock(false);
      OnBlock(seconds < (isFinding ? SecondsToTrust : online::RequestGuard::Seconds));
      co_await engine::NextFrame();
    }
    OnBlock(false);
    Done();
  }
};
REGISTER_TOUR_STEP(VornStepFindMatch);

// These steps do nothing themselves. They only mark checkpoints at which features unlock.
class MarkerStep : public TourStep {
 public:
  FIELDS(BASE(TourStep))

 private:
  Routine Play() override {
    Done();
    co_return;
  }
};
REGISTER_TOUR_STEP(MarkerStep);

class VornStepAutoEquip : public MarkerStep {};
REGISTER_TOUR_STEP(VornStepAutoEquip);
class VornStepEndMatchResult : public MarkerStep {};
REGISTER_TOUR_STEP(VornStepEndMatchResult);
class VornStepLevelUp : public MarkerStep {};
REGISTER_TOUR_STEP(VornStepLevelUp);
class VornStepMoveToNpc : public MarkerStep {};
REGISTER_TOUR_STEP(VornStepMoveToNpc);

}  // namespace
}  // namespace tutorial

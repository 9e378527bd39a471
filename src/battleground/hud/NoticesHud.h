#pragma once

#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"
#include "engine/reflect/Shared.h"

namespace battle {
class VornActorCharacter;
}  // namespace battle

namespace battleground {
class HudVisibility;
class MatchView;
}  // namespace battleground

namespace engine {
class Sprite;
}  // namespace engine

namespace framework {
class ScreenSet;
}  // namespace framework

namespace ui {
class VornLayerAirdropWarning;
class VornLayerAnnouncementMVP;
class VornLayerBlindScreen;
class VornLayerBloodScreen;
class VornLayerChat;
class VornLayerKillAnnouncement;
class VornLayerLoadingInGame;
class VornLayerMainSystemButton;
class VornLayerMatchInformation;
class VornLayerPopup;
}  // namespace ui

namespace battleground {

// Everything that informs the player: the tints over the view, the match bar with its menu, the
// kill feed, the log, warnings and toasts.
class NoticesHud : public engine::Tracked {
 public:
  engine::Event<> OnQuit;  // the player has chosen to quit in the menu

  NoticesHud(HudVisibility& visibility, MatchView& view);

  // Add the tints first, because they lie behind all other screens.
  void AddTints(framework::ScreenSet& screens);
  void AddScreens(framework::ScreenSet& screens);
  void Follow(battle::VornActorCharacter& actor);
  // For the death of a watched character, which neither wounds nor the zone can hurt any more.
  void ClearTints();

  void Toast(const std::string& text);
  // Adds a line with two optional pictures to the column of news. The key is that of a text.
  void Notify(const std::string& key, const engine::Shared<engine::Sprite>& sender,
              const engine::Shared<engine::Sprite>& subject);
  // Shows rich text; an empty text is ignored.
  void OnChatLog(const std::string& text);
  // Covers the HUD while waiting for an answer, for a few seconds at most.
  void SetBusy(bool isBusy);
  void UpdatePlayerCount(int remaining);
  // An empty id shows none.
  static void ShowGameId(const std::string& gameId);

  ui::VornLayerMatchInformation& MatchBar() const;
  ui::VornLayerKillAnnouncement& KillAnnouncement() const;
  ui::VornLayerMainSystemButton& Menu() const;

 private:
  void BindMatchBar(ui::VornLayerMatchInformation& bar);
  void BindMenu(ui::VornLayerMainSystemButton& menu);
  void BindAirdropWarning(ui::VornLayerAirdropWarning& warning);
  void BindBossBanner(ui::VornLayerAnnouncementMVP& banner);

  HudVisibility& m_Visibility;
  MatchView& m_View;
  std::unique_ptr<engine::Tracked> m_Following;  // owns the handlers on the followed character
  engine::Ref<ui::VornLayerBloodScreen> m_LayerBloodScreen;
  engine::Ref<ui::VornLayerBlindScreen> m_VornLayerBlindScreen;
  engine::Ref<ui::VornLayerMatchInformation> m_LayerMatchInformation;
  engine::Ref<ui::VornLayerMainSystemButton> m_LayerMainSystemButton;
  engine::Ref<ui::VornLayerKillAnnouncement> m_LayerKillAnnouncement;
  engine::Ref<ui::VornLayerChat> m_LayerChat;
  engine::Ref<ui::VornLayerPopup> m_LayerPopup;
  engine::Ref<ui::VornLayerLoadingInGame> m_LayerLoadingInGame;
};

}  // namespace battleground

#pragma once

#include <optional>
#include <string>

namespace ui {

inline constexpr const char* HallLayer =
    "Scene/Controller/CommunityHall/VornControllerCommunityHall";
inline constexpr const char* TutorialLayer = "Scene/Controller/Tutorial/VornControllerTutorial";
inline constexpr const char* PatcherLayer = "Scene/Controller/Patcher/VornControllerPatcher";

// Changes to the layer with this path. If its scene is missing, the battle server ends with an
// error code. The client informs the player and returns to the start layer.
void OpenLayer(const std::string& path);
// Opens the hall for a new player. If a patch is incomplete, that is downloaded first.
void OpenHallForTheFirstTime();
// Informs the player that a layer cannot be loaded, and then returns to the start layer.
void ReportUnloadableLayer();
// Restarts the game, as after a logout.
void OpenStartLayer();
// Returns to the start layer after a logout. If there is a reason, usually a text key, it is shown
// first.
void ReturnAfterLogout(const std::optional<std::string>& reason);
// Call it for errors that lead back to the start. The loading screen covers every panel, and a
// layer that waits for a lost connection would never close it.
void HideLoadingScreen();

}  // namespace ui

#pragma once

#include <optional>
#include <string>

namespace ui {

inline constexpr const char* HallLayer =
    "Scene/Controller/CommunityHall/VornControllerCommunityHall";
inline constexpr const char* PatcherLayer = "Scene/Controller/Patcher/VornControllerPatcher";

// Goes to the layer at a path, for good. Where its scene is missing, the battle server ends with an
// error code, and the client tells the player and goes back to the start layer.
void OpenLayer(const std::string& path);
// Tells the player that a layer cannot be loaded, and then goes back to the start layer.
void ReportUnloadableLayer();
// The start anew, as after a logout.
void OpenStartLayer();
// Goes to the start layer after a logout. A reason, which as a rule is the key of a text, is shown
// first.
void ReturnAfterLogout(const std::optional<std::string>& reason);
// For errors that lead back to the start: the loading screen lies over every panel, and a layer
// that waits for a lost connection would never hide it.
void HideLoadingScreen();

}  // namespace ui

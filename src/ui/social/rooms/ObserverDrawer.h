#pragma once

#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "social/rooms/CustomRoomEvents.h"

namespace engine {
class GridLayout;
class Label;
}  // namespace engine

namespace ui {

class CustomModeObserverCell;
struct RoomViewer;

// The observers of a custom room, on a panel that slides in from the right.
class ObserverDrawer : public engine::Component {
 public:
  engine::Callback<int32_t> OnViewProfile;  // gets the observer's user id

  // Shows the first member of each party.
  void UpdateCustomRoomObserverCells(const std::vector<social::RoomParty>& datas,
                                     const RoomViewer& viewer);
  void SetActiveObserverDrawer(bool isActive, bool snap);
  void Toggle() { SetActiveObserverDrawer(!m_IsObserverDrawerActive, false); }

  FIELDS(m_ObserverContainer, m_ArrowIconHandle, m_ObserverIconHandle, m_ObserverCountHandle,
         m_ObserverContent, m_ObserverTemplate, m_ObserverCountText, m_DrawerDuration)
  OPERATIONS(&ObserverDrawer::Toggle)

 private:
  void ViewProfile(int32_t userId) { OnViewProfile(userId); }

  engine::Ref<engine::Object> m_ObserverContainer;
  engine::Ref<engine::Object> m_ArrowIconHandle;
  engine::Ref<engine::Object> m_ObserverIconHandle;
  engine::Ref<engine::Label> m_ObserverCountHandle;
  engine::Ref<engine::GridLayout> m_ObserverContent;
  engine::Ref<engine::Object> m_ObserverTemplate;
  engine::Ref<engine::Label> m_ObserverCountText;
  float m_DrawerDuration = 0.5F;  // seconds
  std::vector<engine::Ref<CustomModeObserverCell>> m_ObserverCellList;
  bool m_IsObserverDrawerActive = false;
};

}  // namespace ui

/*
 * Fills the observer places of a custom room and slides their panel in and out. Each update makes
 * sure that there are enough cells, gives each place a party or leaves it empty, and then sets the
 * count and the content height. Opening and closing share one method, which either jumps to the
 * new place or moves there over time.
 */
#include "ui/social/rooms/ObserverDrawer.h"

#include "data/config/GameConfigModel.h"
#include "engine/animation/Tween.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "ui/social/rooms/CustomModeObserverCell.h"
#include "ui/social/rooms/RoomGrid.h"
#include "ui/social/rooms/RoomViewer.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(ObserverDrawer, "Zarn.Vorn.CustomMode.ObserverDrawer");

void ObserverDrawer::UpdateCustomRoomObserverCells(const std::vector<social::RoomParty>& datas,
                                                   const RoomViewer& viewer) {
  const int32_t places = data::GameConfigModel::I().CustomModeMaxObserver;
  const engine::GridLayout& grid = *m_ObserverContent;
  ProvideCells(m_ObserverCellList, places, m_ObserverTemplate, grid);
  for (int32_t i = 0; i < places; ++i) {
    const social::RoomParty party = ElementAt(datas, i);
    const auto user = party ? ElementAt(MembersOf(*party), 0) : nullptr;
    const bool isSelf = user && user->UserId == viewer.UserId;
    // The lambda reads the party only when it is called, so it can also be made for a place
    // without one.
    m_ObserverCellList[i]->SetValue(user, isSelf, viewer.IsHost && !isSelf,
                                    [kick = viewer.Kick, party] { kick(party->RoomId); });
    m_ObserverCellList[i]->SetReady(party && party->IsReady != 0);
    m_ObserverCellList[i]->OnViewProfile = {this, &ObserverDrawer::ViewProfile};
  }
  m_ObserverCountHandle->Text = m_ObserverCountText->Text =
      engine::Format("{0}/{1}", datas.size(), places);
  // With 2 columns and 5 places, this is 3.5 rows of cell height plus spacing, and then the top
  // and bottom padding.
  engine::RectOf(grid.GetObject())
      .SetHeight(HeightOfCells(grid, places) + grid.Padding.y + grid.Padding.w);
}

void ObserverDrawer::SetActiveObserverDrawer(bool isActive, bool snap) {
  m_IsObserverDrawerActive = isActive;
  SetShown(m_ArrowIconHandle, isActive);
  SetShown(m_ObserverIconHandle, !isActive);
  SetShown(m_ObserverCountHandle, !isActive);

  engine::RectTransform& drawer = engine::RectOf(GetObject());
  const engine::Vector2 place{isActive ? -drawer.Width() : 0, 0};
  // An earlier slide that is still running would pull the drawer away from its new place.
  engine::Tween::StopAll(&drawer);
  // When the drawer slides shut, the container stays visible until the move is done. A snap hides
  // it at once.
  SetShown(m_ObserverContainer, isActive || !snap);
  if (snap) return drawer.SetAnchoredPosition(place);
  engine::Tween::MoveAnchored(&drawer, place, m_DrawerDuration)
      .OnDone([container = m_ObserverContainer, isActive] { SetShown(container, isActive); });
}

}  // namespace ui

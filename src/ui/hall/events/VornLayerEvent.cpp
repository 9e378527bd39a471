/*
 * Shows the active events three at a time, next to buttons for the login calendars. Init collects
 * the events and wires the calendar buttons, so it has to run before OpenEventLayer. Opening shows
 * a spinner while a routine fetches the pictures one after another, then the banners. A tapped
 * banner hands its destination back here, where it becomes a calendar id for OnOpenCalendar.
 */
#include "ui/hall/events/VornLayerEvent.h"

#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/ProgressionTables.h"
#include "engine/graphics/PictureFile.h"
#include "engine/http/HttpRequest.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "framework/core/ZarnClassUtility.h"
#include "framework/core/ZarnFramework.h"
#include "ui/hall/events/EventBanner.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

using engine::Shared;

constexpr int32_t PlaceCount = 3;
constexpr int64_t MaxPictureBytes = 8 << 20;
constexpr int MaxPictureSide = 4096;
constexpr double DownloadSeconds = 10;

}  // namespace

REGISTER_CLASS(VornLayerEvent, "Zarn.Vorn.Layer.Event.VornLayerEvent");

void VornLayerEvent::Init() {
  m_EventList.clear();
  m_Texture1Dict.clear();
  m_Texture2Dict.clear();
  m_IsDownloadedTexture = false;
  framework::ZarnFramework::GetSystem<data::DatabaseSystem>()->ForEachRow<data::Event>(
      [this](const Shared<data::Event>& event) {
        if (event->IsActive == 1) m_EventList.push_back(event);
      });
  // OnOpenCalendar is read at the tap, not here, so the owner may set it after Init.
  const auto opener = [this](LoginCalendar calendar) {
    return [this, calendar] { OnOpenCalendar(calendar); };
  };
  m_LoginRewards->SetNewUserButtonCallback(opener(LoginCalendar::NewUser));
  m_LoginRewards->SetWeeklyButtonCallback(opener(LoginCalendar::Weekly));
  m_LoginRewards->SetMonthlyButtonCallback(opener(LoginCalendar::Monthly));
}

void VornLayerEvent::OpenEventLayer() {
  DialogShow();
  m_Index = 0;
  ShowEventLayer(m_IsDownloadedTexture);
  if (!m_IsDownloadedTexture) StartRoutine(DownloadAllBanner());
}

void VornLayerEvent::CloseEventLayer() {
  DialogHide();
}

// For "daily_login/id=2" the first part has no value and is skipped, and "id=2" opens Weekly. Ids
// outside 1 to 3 are dropped before the cast to the enum.
void VornLayerEvent::SetBannerDestination(const std::string& destination) {
  const std::string lowered = engine::ToLower(destination);
  const auto parts = engine::Split(lowered, "/");
  if (parts.empty() || parts.front() != "daily_login") return;
  for (const std::string_view part : parts) {
    const auto pair = engine::Split(part, "=");
    if (pair.size() < 2 || pair[0] != "id") continue;
    const int32_t id = framework::ZarnDatabaseUtility::ConvertIntFromString(pair[1]);
    if (id >= int32_t(LoginCalendar::NewUser) && id <= int32_t(LoginCalendar::Monthly)) {
      OnOpenCalendar(LoginCalendar(id));
    }
  }
}

// Closing the screen stops this routine. The next time it opens, only the missing pictures are
// downloaded.
engine::Routine VornLayerEvent::DownloadAllBanner() {
  // Iterates over a copy, because Init may clear the list while the routine waits for a download.
  for (const Shared<data::Event>& event : std::vector(m_EventList)) {
    for (const auto& [address, pictures] : {std::pair(event->AssetPath1, &m_Texture1Dict),
                                            std::pair(event->AssetPath2, &m_Texture2Dict)}) {
      if (address.empty() || (*pictures)[event->Id]) continue;
      const auto request = engine::HttpRequest::Send(
          {.Address = address, .MaxBytes = MaxPictureBytes, .TimeoutSeconds = DownloadSeconds});
      co_await request;
      if (request->HasFailed()) continue;
      (*pictures)[event->Id] = engine::DecodePicture(request->Bytes(), MaxPictureSide);
    }
  }
  // Set even if some downloads failed, so those events go without a picture until Init resets the
  // flag.
  m_IsDownloadedTexture = true;
  ShowEventLayer(true);
}

void VornLayerEvent::ShowEventLayer(bool isShown) {
  m_Spinner->SetActive(!isShown);
  m_EventLayer->SetActive(isShown);
  if (isShown) UpdateBanner();
}

void VornLayerEvent::ChangeIndex(int32_t step) {
  const auto count = int32_t(m_EventList.size());
  if (count < PlaceCount) return;
  // Adding count keeps the sum from going negative: with 5 events, a step of -1 from 0 gives (0 -
  // 1 + 5) % 5 = 4.
  m_Index = (m_Index + step + count) % count;
  UpdateBanner();
}

void VornLayerEvent::UpdateBanner() {
  const auto count = int32_t(m_EventList.size());
  SetShown(m_LeftButton, count > PlaceCount);
  SetShown(m_RightButton, count > PlaceCount);
  m_NoEvents->SetActive(count == 0);
  const std::array places{m_Banner->LeftBanner, m_Banner->MidBanner, m_Banner->RightBanner};
  for (int32_t i = 0; i < PlaceCount; ++i) {
    // Hidden first, so a place without an event stays empty. The skip below also avoids a division
    // by zero when there are no events.
    SetShown(places[i], false);
    if (i >= count) continue;
    // Wraps past the end: with 5 events and index 4, the places show events 4, 0 and 1.
    const data::Event& event = *m_EventList[(m_Index + i) % count];
    places[i]->Show(event, m_Texture1Dict[event.Id], {this, &VornLayerEvent::SetBannerDestination});
  }
}

}  // namespace ui

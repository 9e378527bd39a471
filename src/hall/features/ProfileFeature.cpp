#include "hall/features/ProfileFeature.h"

#include "engine/reflect/Describe.h"

namespace hall {

REGISTER_CLASS(ProfileFeature, "Zarn.Vorn.Hall.ProfileFeature");

void ProfileFeature::Start() {
  m_LobbyManager.Initialize();
  GetHall().Busy.Watch(m_LobbyManager.OnBusy);
  m_LobbyManager.OnError.Add(&GetHall().Messages, &HallMessages::ShowMessagePopUp);
}

}  // namespace hall

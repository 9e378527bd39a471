/*
 * Runs the screen on which a new player picks a gender and hair and enters a name. Initialize
 * builds the hair buttons and figures while the loading bar fills, and the click handlers then
 * keep the stage and the buttons in step. SubmitButton sends the choice to the lobby and starts a
 * time-out. The answer stores the new character in the user cache and opens the tutorial or the
 * hall. m_Submitted holds the request for that answer, and m_IsLeaving cuts everything short once
 * the player goes back.
 */
#include "boot/creation/VornControllerCreateCharacter.h"

#include "battle/actors/VornActorSystem.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "boot/creation/CreationStage.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/cache/VornUserCache.h"
#include "data/catalogue/CatalogAssetManager.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/CharacterTables.h"
#include "engine/content/Assets.h"
#include "engine/reflect/Describe.h"
#include "engine/text/PlayerText.h"
#include "framework/behaviours/BackKeyButton.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/layers/VornControllerSystem.h"
#include "framework/resources/VornObjectPool.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "framework/resources/VornObjectPoolingPreloader.h"
#include "framework/sound/SoundManager.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/user/UserRecords.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnNetworkSystem.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"
#include "online/authentication/VornAuthenticationManager.h"
#include "ui/common/OpenLayer.h"
#include "ui/common/VornLayerLoadingPopup.h"
#include "ui/common/VornLayerPopup.h"

namespace boot {

using data::GameConfigModel;
using data::LocalizeSystem;
using engine::Ref;
using engine::Routine;
using engine::Shared;
using framework::SoundManager;
using framework::ZarnFramework;
using net::CharacterGender;
using enum framework::ScreenOption;

REGISTER_CLASS(VornControllerCreateCharacter, "Zarn.Vorn.Controller.VornControllerCreateCharacter");

namespace {

Ref<net::User::Manager> UserManager() {
  return ZarnFramework::GetSystem<net::ZarnNetworkSystem>()
      ->GetModule<net::ZarnUdpRakNetClientModule>()
      ->GetManager<net::User::Manager>();
}

}  // namespace

// The order matters. The hair buttons come from an object pool, so the preloader has to finish
// first, and the buttons must exist before the figures, which take their first hair from them.
Routine VornControllerCreateCharacter::Initialize() {
  // The handler need not be removed, because it is not called after this layer was destroyed.
  UserManager()->SetCallBack(net::User::MessageId::CreateCharacterResponse, this,
                             &VornControllerCreateCharacter::OnCreateCharacter);
  ZarnFramework::GetSystem<battle::VornActorSystem>()->UpdateQualityLevel();
  m_Screens.Add("Common/VornLayerPopup", Hidden, m_LayerPopup);
  m_Screens.Add("Common/VornLayerLoadingPopup", Shown, m_LayerLoadingPopup);
  UpdateProgress();
  co_await m_Screens.UntilReady();
  while (m_ObjectPoolPreloader && !m_ObjectPoolPreloader->IsDone) co_await engine::NextFrame();

  co_await CreateHair(CharacterGender::Male, GameConfigModel::I().HairMaleObjectIdList);
  co_await CreateHair(CharacterGender::Female, GameConfigModel::I().HairFemaleObjectIdList);
  UpdateProgress();
  for (const CharacterGender gender : {CharacterGender::Male, CharacterGender::Female}) {
    co_await m_Stage->BuildCharacter(gender);
    UpdateProgress();
    const HairChoice& hair = HairOf(gender);
    // The figure gets the first hair of its list, the same one that OnClickSelectGender marks as
    // selected when that gender is first shown.
    if (!hair.Items.empty()) m_Stage->SetHairStyle(gender, hair.Items.front()->ObjectIndexId);
  }
  m_Stage->BuildTumbet();
  UpdateProgress();

  // Goes through the click handler, so that figure, buttons and hair start in the same state as
  // after a click.
  OnClickSelectGender(int32_t(CharacterGender::Male));
  m_InputfieldName->CharacterLimit = GameConfigModel::I().NameMaxSize;
  SoundManager::PlayAudio(framework::SoundType::Background, m_TitleSound, true);
}

Routine VornControllerCreateCharacter::Shutdown() {
  // The figures go back to their pools before RemoveAll below may clear these.
  m_Stage->ReturnBodies();
  m_Screens.DeleteAll();
  if (m_IsLeaving) framework::VornObjectPoolingManager::RemoveAll();
  co_await VornBaseController::Shutdown();
}

// Initialize calls this five times: for the screens, the hair, each of the two figures and the
// mascot. Counting from 0, the bar ends full if m_TotalTask is 5, so a new step needs a higher
// total.
void VornControllerCreateCharacter::UpdateProgress() {
  ++m_FinishedTask;
  ZarnFramework::GetSystem<framework::VornControllerSystem>()->LoadingScreen()->SetFill(
      m_TotalTask > 0 ? float(m_FinishedTask) / float(m_TotalTask) : 0);
}

VornControllerCreateCharacter::HairChoice& VornControllerCreateCharacter::HairOf(
    CharacterGender gender) {
  return gender == CharacterGender::Male ? m_MaleHair : m_FemaleHair;
}

// The list is taken by value, because the coroutine is suspended between its rows and a reference
// might not last that long.
Routine VornControllerCreateCharacter::CreateHair(CharacterGender gender,
                                                  engine::List<int32_t> rowIds) {
  using data::CatalogAssetManager;
  for (const int32_t rowId : rowIds) {
    co_await CatalogAssetManager::GetAsync<data::ObjectColor, data::VornActorItemObject>(rowId);
    const auto asset =
        CatalogAssetManager::Get<data::ObjectColor, data::VornActorItemObject>(rowId);
    // A row whose asset is missing gets no button, so a list may end up shorter than its
    // configuration, or empty.
    if (!asset) continue;
    const Shared<data::ObjectColor> row = battle::InventoryHelper::GetObjectColor(rowId);
    const Ref<CharacterHairUI> button = m_HairObjectPool->GetObject<CharacterHairUI>();
    button->GetObject().SetParent(m_HardContentParent, false);
    // Stays hidden until OnClickSelectGender shows the buttons of the chosen gender.
    button->GetObject().SetActive(false);
    button->SetValue(row->Id, row->ObjectId, row->ColorId);
    button->SetIcon(asset->ItemSprite);
    button->Unselect();
    button->SetSelectHairCallback({this, &VornControllerCreateCharacter::OnClickSelectHair});
    HairOf(gender).Items.push_back(button);
  }
}

void VornControllerCreateCharacter::OnClickSelectGender(int32_t genderId) {
  const auto gender = CharacterGender(genderId);
  // The exchange stores the new gender and yields the old one. Going from male to female passes,
  // but a second click on female stops here and does not restart the animation.
  if (std::exchange(m_SelectedGender, gender) == gender) return;
  m_Stage->Select(gender);
  HairChoice& hair = HairOf(gender);
  // Applies on the first visit to a gender; later visits keep the hair chosen before. It relies on
  // m_SelectedGender being set already, because OnClickSelectHair reads it.
  if (!hair.Selected && !hair.Items.empty()) OnClickSelectHair(*hair.Items.front());

  SetInteractable(false);
  // Without this, the timer of an earlier click could unlock the buttons before the current
  // animation has ended.
  m_Unlock.Stop();
  m_Unlock = CallAfter(m_TimeAnimateWait, [this] { SetInteractable(true); });
  const bool isMale = gender == CharacterGender::Male;
  // The bool serves as the index: 0 is the sprite for not selected, 1 the one for selected.
  m_MaleButtonImage->Sprite = MaleButtonStatus.at(isMale);
  m_FemaleButtonImage->Sprite = FemaleButtonStatus.at(!isMale);
  for (const auto& button : m_MaleHair.Items) button->GetObject().SetActive(isMale);
  for (const auto& button : m_FemaleHair.Items) button->GetObject().SetActive(!isMale);
}

void VornControllerCreateCharacter::SetInteractable(bool isInteractable) {
  for (const auto& button : m_Buttons) button->IsInteractable = isInteractable;
  for (const HairChoice* hair : {&m_MaleHair, &m_FemaleHair}) {
    for (const auto& item : hair->Items) item->SelectButton->IsInteractable = isInteractable;
  }
}

void VornControllerCreateCharacter::OnClickSelectHair(CharacterHairUI& hair) {
  m_Stage->SetHairStyle(m_SelectedGender, hair.ObjectIndexId);
  // Each gender keeps its own selected button, so switching back and forth loses no choice.
  Ref<CharacterHairUI>& selected = HairOf(m_SelectedGender).Selected;
  // Has to come before Select below. When the same button is clicked again, the reverse order
  // would leave it looking unselected.
  if (selected) selected->Unselect();
  selected = &hair;
  hair.Select();
}

void VornControllerCreateCharacter::SubmitButton() {
  // A running time-out means that a request is still unanswered, so a second press sends nothing.
  if (m_TimeOut.IsRunning()) return;
  SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                          framework::UniversalSoundName::LogInInterface);
  const std::string name = engine::CleanLine(m_InputfieldName->Text());
  // Tested after cleaning, so a text of which nothing remains is refused as well.
  if (name.empty()) {
    return m_LayerPopup->Show(LocalizeSystem::Get("FILL_NAME"), false);
  }
  // Kept as a member, because RememberCharacter builds the local record from it when the answer
  // arrives.
  m_Submitted = engine::New<net::CreateCharacterRequest>();
  if (const Ref<CharacterHairUI>& hair = HairOf(m_SelectedGender).Selected) {
    // The lobby gets the object and colour ids, whereas the stage works with the row id in
    // ObjectIndexId.
    m_Submitted->HairStyleId = hair->ObjectId;
    m_Submitted->HairColorId = hair->ColorId;
  }
  m_Submitted->GenderId = int32_t(m_SelectedGender);
  m_Submitted->Name = name;
  UserManager()->SendData(net::User::MessageId::CreateCharacterRequest, *m_Submitted,
                          net::LobbyChannel);
  m_LayerLoadingPopup->ShowLoadingPopup();
  // The time-out leaves m_Submitted in place, so a success that arrives late still completes the
  // creation.
  m_TimeOut = CallAfter(float(m_TimeoutDuration), [this] {
    StopWaiting();
    m_LayerPopup->Show(LocalizeSystem::Get("OPERATION_TIME_OUT"), false);
  });
}

void VornControllerCreateCharacter::StopWaiting() {
  m_TimeOut.Stop();
  if (m_LayerLoadingPopup) m_LayerLoadingPopup->HideLoadingPopup();
}

void VornControllerCreateCharacter::OnCreateCharacter(
    const Shared<net::CreateCharacterResponse>& response) {
  // Passes over an answer that no request is waiting for, such as a repeated success, and one that
  // comes after the player chose to go back.
  if (!m_Submitted || m_IsLeaving) return;
  StopWaiting();
  // The choices and the name field are untouched, so the player can correct them and submit again.
  if (!response->Success) {
    return m_LayerPopup->Show(data::ErrorMessageSystem::I().Get(response->Status()), false);
  }
  // Reads m_Submitted, so it has to run before that is cleared.
  RememberCharacter();
  m_Submitted = nullptr;
  // Keeps the player from changing the choice while the next layer opens.
  SetInteractable(false);
  const auto onboarding = framework::ZarnCacheSystem::GetCacheMemory<data::VornOnboardingCache>();
  // An index of 0 leads to the tutorial, 1 or more straight to the hall.
  const bool needsTutorial = onboarding->OnboardingIndex < 1;
  needsTutorial ? ui::OpenLayer(ui::TutorialLayer) : ui::OpenHallForTheFirstTime();
}

// Builds the record from the request that was sent, since the answer is used just for its success
// and status. The hall can then show the character without asking for it.
void VornControllerCreateCharacter::RememberCharacter() const {
  const auto user = engine::New<net::UserData>();
  user->UserId = data::UserCache()->UserId();
  user->UserName = m_Submitted->Name;
  user->Gender = uint8_t(m_Submitted->GenderId);
  user->Appearance = engine::New<net::UserAppearance>();
  user->Appearance->Set(&net::ClassAppearance::HairStyleId, m_Submitted->HairStyleId);
  user->Appearance->Set(&net::ClassAppearance::HairColorId, m_Submitted->HairColorId);
  data::UserCache()->UserDataDict.Set(user->UserId, user);
}

bool VornControllerCreateCharacter::EscapeLayer() {
  return framework::BackKeyButton::PressIn(GetObject(), false);
}

void VornControllerCreateCharacter::NavigateBackButton() {
  // Further presses do nothing. The flag also tells Shutdown to empty the object pools, which does
  // not happen when the player moves on to the game.
  if (std::exchange(m_IsLeaving, true)) return;
  if (auto* settings = framework::Settings()) settings->Save();
  online::VornAuthenticationManager::I().Logout(true);
}

}  // namespace boot

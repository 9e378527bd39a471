/*
 * Places the hall's capsule machines from table rows and plays the show between a roll and its
 * prizes. Initialize and SetLayerGacha must run before any show, as they provide the effect object
 * and the screen that it drives. ShowRoll stores the prizes and starts the routine, and
 * FinishAnimation ends the show whether it was played out or skipped. Collecting or closing then
 * clears the prizes. Camera moves and layer masks leave as events, so the camera of the hall is
 * not touched directly.
 */
#include "hall/gacha/VornGachaManager.h"

#include <algorithm>

#include "data/catalogue/VornGachaObject.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ShopTables.h"
#include "economy/inventory/ItemKind.h"
#include "engine/core/Object.h"
#include "engine/input/Input.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Canvas.h"
#include "net/protocol/gacha/GachaRecords.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "online/analytics/VornGameAnalytics.h"
#include "ui/shop/gacha/GachaCameraManager.h"
#include "ui/shop/gacha/GachaEffect.h"
#include "ui/shop/gacha/GachaUI.h"
#include "ui/shop/gacha/VornLayerGacha.h"
#include "ui/widgets/Catalogue.h"

namespace hall {

using ui::GachaUI;
using ui::VornGachaData;
using Machine = engine::Shared<data::GachaponContainer>;

namespace {

// Indexes into the show's list of effects, as its template orders them.
// Burst and Glow each start a series with one effect per rarity.
enum Light { Burst = 0, Launch = 5, Fall = 6, Glow = 8 };
// Passed to PlaySFX as plain numbers from 0 to 8, so a name inserted in the middle shifts the
// sound of all that follow.
enum Sound { Knob, Hum, Rattle, Shot, Flight, Sky, Landing, Crack, Opening };

// An active row with position 0 passes, while the same row with position -1 is left out, as are
// both pack types.
bool IsForHall(const data::GachaponContainer& row) {
  const bool isPack =
      row.GachaType == data::GachaType::ShopCard || row.GachaType == data::GachaType::ShopMaterial;
  return !isPack && row.IsActive != 0 && row.Position >= 0;
}

}  // namespace

REGISTER_RECORD(ui::VornGachaPositionData);
REGISTER_CLASS(VornGachaManager, "Zarn.Vorn.Gacha.VornGachaManager");

void VornGachaManager::Initialize(engine::Ref<engine::Object> camera) {
  std::vector<Machine> rows;
  data::Tables().ForEachRow<data::GachaponContainer>([&](const Machine& row) {
    if (IsForHall(*row)) rows.push_back(row);
  });
  // The stable sort keeps the table's order for rows that share a position. The first machine
  // placed is the one that GetFirstGachaData returns.
  std::ranges::stable_sort(rows, {}, [](const Machine& row) { return row->Position; });
  for (const Machine& row : rows) {
    const auto asset = ui::FindAsset<data::GachaponContainer, data::VornGachaObject>(row->Id);
    const auto place =
        std::ranges::find(m_GachaPositionData, row->Position, &ui::VornGachaPositionData::Position);
    // A row without an asset, a template or a matching place in the hall is skipped, so the list
    // can be shorter than the rows.
    if (!asset || !asset->Template || place == m_GachaPositionData.end()) continue;
    const auto machine = engine::Object::Copy(asset->Template, &GetObject());
    machine->SetPosition(place->VornPosition);
    const auto ui = machine->GetComponent<GachaUI>();
    ui->Init(*row);
    ui->OnOpen.Add(this, &VornGachaManager::OnOpenDialog);
    m_GachaList.push_back(
        {row->Id, row->ContainerName, asset->Icon, asset->ActiveIcon, asset->HeadIcon, ui, *place});
  }
  // The copy starts inactive, and ExitGachaMode returns it to that state.
  m_Effect =
      engine::Object::CopyInactive(m_EffectTemplate, &GetObject())->GetComponent<ui::GachaEffect>();
  m_Effect->Camera().Init(camera);
}

void VornGachaManager::SetLayerGacha(ui::VornLayerGacha& layer) {
  m_LayerGacha = &layer;
  layer.OnOpen = {this, &VornGachaManager::EnterGachaMode};
  layer.OnSkipAnimation = {this, &VornGachaManager::SkipAnimation};
  layer.OnCollected = {this, &VornGachaManager::OnLayerCollect};
  layer.OnClose = {this, &VornGachaManager::OnLayerClose};
}

VornGachaData VornGachaManager::GetFirstGachaData() const {
  return m_GachaList.empty() ? VornGachaData() : m_GachaList.front();
}

void VornGachaManager::ShowAllGachaUI(bool isShown) const {
  for (const VornGachaData& machine : m_GachaList) {
    machine.VornGachaUI->Canvas()->SetEnabled(isShown);
  }
}

void VornGachaManager::OnOpenDialog(int32_t machineId) {
  // With the screen open, a click on another machine must not change the selection under it.
  if (m_LayerGacha->IsVisible()) return;
  m_LayerGacha->SelectedContainerId = machineId;
  OpenLatest();
}

void VornGachaManager::OpenLatest() {
  m_LayerGacha->DialogShow();
}

void VornGachaManager::CameraFocusGachaById(int32_t machineId) const {
  const VornGachaData* machine = FindMachine(machineId);
  if (machine == nullptr) return;
  OnContainerSelected(machine->PositionData.CameraUIPosition,
                      machine->PositionData.CameraUIRotation);
}

void VornGachaManager::ShowRoll(int32_t machineId, const Items& won) {
  // Both are set before the show starts, because the routine picks its effects by the prizes and
  // FinishAnimation shows them only during a roll.
  m_UserItemList = won;
  m_IsRolling = true;
  if (const VornGachaData* machine = FindMachine(machineId)) DoGachaSequence(*machine, false);
}

void VornGachaManager::DoGachaSequence(const VornGachaData& machine, bool isWarp) {
  m_LayerGacha->OnRollAnimationStart();
  OnDialogOpened(false);
  OnEnterGachaMode(m_GachaOpeningLayerMask);
  ShowMachines(machine.Id);
  OnRollAnimationStart(machine.PositionData.CameraGachaPosition,
                       machine.PositionData.CameraGachaRotation, isWarp);
  // A show that is still running is stopped first, so that two routines don't drive the same
  // effect object.
  m_AnimationRoutine.Stop();
  m_AnimationRoutine = StartRoutine(PlayGachaAnimation(machine.VornGachaUI));
}

engine::Routine VornGachaManager::PlayGachaAnimation(engine::Ref<GachaUI> machine) {
  // Needs at least eight entries: 0 to 6 time the steps up to the waiting ball, and 7 the time
  // between its opening and the end.
  const std::vector<float>& seconds = m_Effect->AnimationTime();
  // Read once at the start, so the glow and the later burst match even if the prizes are cleared
  // meanwhile.
  const int rarity = RarityStep();
  m_Effect->ResetEffect();
  m_Effect->SetPosition(&machine->GetObject());
  co_await engine::NextFrame();
  machine->PlayAnimationOpen();
  m_Effect->PlaySFX(Knob);
  co_await engine::Seconds(seconds[0]);
  m_Effect->PlaySFX(Rattle);
  co_await engine::Seconds(seconds[1]);
  m_Effect->PlayVFX(Launch);
  m_Effect->PlaySFX(Shot);
  co_await engine::Seconds(seconds[2]);
  m_Effect->PlaySFX(Flight);
  co_await engine::Seconds(seconds[3]);
  machine->PlayAnimationNormal();
  // Skipping is offered only from here on, after the first four timed waits.
  m_LayerGacha->OnShowSkipButton();
  machine->GachaModelExportGroup()->SetActive(false);
  co_await engine::Seconds(seconds[4]);
  m_Effect->ShowGalaxyLoop();
  m_Effect->PlayVFX(Fall);
  m_Effect->PlaySFX(Sky);
  co_await engine::Seconds(seconds[5]);
  m_Effect->PlaySFX(Landing);
  // For a rarity step of 2 this plays effect 10, and the burst later plays effect 2. Steps must
  // stay between 0 and 4, since Burst + 5 would already be Launch.
  m_Effect->PlayVFX(Glow + rarity);
  m_Effect->ShowGachaBallClose();
  co_await engine::Seconds(seconds[6]);

  m_Effect->PlaySFXLoop(Hum);
  m_LayerGacha->ShowTapHint(true);
  m_Effect->Camera().OnRollCameraPos(true);
  // Waits without a time limit for a press of the pointer; otherwise only stopping the routine
  // ends it.
  co_await engine::Until([] { return engine::Input::Current().PointerWentDown(); });
  m_LayerGacha->ShowTapHint(false);
  m_Effect->Camera().OnRollCameraPos(false);
  m_Effect->StopSFX();
  m_Effect->PlaySFX(Crack);
  m_Effect->ShowGachaBallOpen();
  m_Effect->PlaySFX(Opening);
  // Must come before the burst, which it would otherwise stop as well.
  m_Effect->StopVFXAll();
  m_Effect->PlayVFX(Burst + rarity);
  co_await engine::Seconds(seconds[7]);
  m_Effect->HideGachaBall();
  FinishAnimation();
}

int VornGachaManager::RarityStep() const {
  int highest = 0;
  // A missing list counts as empty and gives 0, and prizes without facts are passed over. With one
  // prize at Common and one two levels above, the result is 2.
  for (const auto& item : m_UserItemList ? m_UserItemList : Items::New()) {
    const auto prize = economy::FactsOf(*item);
    if (prize) highest = std::max(highest, int(prize->Rarity) - int(net::ItemRarity::Common));
  }
  return highest;
}

void VornGachaManager::SkipAnimation() {
  // Stopped before the reset, or the routine could go on to start further effects.
  m_AnimationRoutine.Stop();
  // No machine is meant by -1, so all models are hidden; the default of 0 would show them all.
  ShowMachines(-1);
  ResetEffect();
  m_Effect->Camera().OnRollCameraPos(false);  // it may still look up at the flight
  FinishAnimation();
}

void VornGachaManager::FinishAnimation() {
  // Repeated for a skip, which has just reset the effects and may come before the routine reached
  // the loop.
  m_Effect->ShowGalaxyLoop();
  OnRollAnimationFinished();
  const auto& ticket = m_LayerGacha->SelectedTicket();
  // A show started by DoGachaSequence alone has no roll, so it ends without prizes.
  if (m_IsRolling) {
    PreviewRewardItem(m_LayerGacha->SelectedContainerId, ticket->TicketId, m_UserItemList, true);
  }
}

void VornGachaManager::PreviewRewardItem(int32_t machineId, int32_t ticketId, const Items& items,
                                         bool canRollAgain) {
  if (!items || items.Count() == 0) return OnLayerCollect();
  // Each prize is reported on its own, so a roll of ten sends ten events.
  for (const auto& item : items) {
    online::VornGameAnalytics::GachaponSuccess(machineId, ticketId, item->ItemId);
  }
  m_LayerGacha->PreviewItem(items, canRollAgain);
}

void VornGachaManager::SetOnRerolled(engine::Callback<> onRerolled) const {
  m_LayerGacha->OnRerolled = std::move(onRerolled);
}

void VornGachaManager::EnterGachaMode() {
  ResetEffect();
  ShowMachines();
  OnDialogOpened(false);
  OnEnterGachaMode(m_GachaLayerMask);
}

void VornGachaManager::ExitGachaMode() {
  m_AnimationRoutine.Stop();
  // Cleared before the screen is hidden, because OnLayerCollect would open it again while a roll
  // is marked.
  m_IsRolling = false;
  m_UserItemList = nullptr;
  ResetEffect();
  m_Effect->GetObject().SetActive(false);
  if (m_LayerGacha->IsVisible()) m_LayerGacha->DialogHide();
  ShowMachines();
  OnEnterGachaMode(m_DefaultLayerMask);
  OnDialogOpened(true);
}

void VornGachaManager::OnLayerClose() {
  ExitGachaMode();
  OnClose();
}

void VornGachaManager::OnLayerCollect() {
  ResetEffect();
  m_UserItemList = nullptr;
  OnCollected();
  // The flag is cleared as it is read, so the screen reopens once after a roll and stays as it is
  // after a preview without one.
  if (std::exchange(m_IsRolling, false)) m_LayerGacha->DialogShow();
}

void VornGachaManager::ShowMachines(int32_t onlyId) const {
  for (const VornGachaData& machine : m_GachaList) {
    machine.VornGachaUI->PlayAnimationNormal();
    // With 0 all models are active, with an id only that machine's.
    machine.VornGachaUI->GachaModelExportGroup()->SetActive(onlyId == 0 || machine.Id == onlyId);
  }
}

// The pointer leads into m_GachaList, so it must not be kept while Initialize adds machines.
const VornGachaData* VornGachaManager::FindMachine(int32_t machineId) const {
  const auto found = std::ranges::find(m_GachaList, machineId, &VornGachaData::Id);
  return found == m_GachaList.end() ? nullptr : &*found;
}

void VornGachaManager::ResetEffect() const {
  m_Effect->StopSFX();
  m_Effect->ResetEffect();
}

}  // namespace hall

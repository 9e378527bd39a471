// The tour's steps that point at controls of the game.

#include <algorithm>

#include "data/config/GameConfigModel.h"
#include "engine/core/Object.h"
#include "engine/core/Scene.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "framework/events/ZarnDomainEventSystem.h"
#include "framework/layers/ScreenSet.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "hall/Hall.h"
#include "hall/VornControllerCommunityHall.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "tutorial/flow/OnboardingEvents.h"
#include "tutorial/flow/VornOnboardingMetaDataManager.h"
#include "tutorial/tour/Spotlight.h"
#include "tutorial/tour/TourStep.h"
#include "ui/progression/quests/AchievementUI.h"
#include "ui/shop/DovelShopItemUI.h"
#include "ui/wardrobe/classroom/SkillTreeButton.h"
#include "ui/widgets/items/BridgeUI.h"
#include "ui/widgets/items/IVornInventory.h"

namespace tutorial {
namespace {

using engine::Object;
using engine::Ref;
using engine::Routine;
using engine::Time;
using std::string;
using ui::TypeArrowPoint;
using Settings = VornOnboardingMetaDataManager;

// How long to wait for the contents of a screen that is already open.
constexpr double SecondsToFill = 3;

struct DataPointer {
  string LayerPath;  // relative to "Prefab/Layer/"
  string ButtonPath;
  string ChildButtonPath;  // relative to the button; the part that is tapped
  string OpenerPath;       // a control that opens the menu in which the button is hidden
  TypeArrowPoint ArrowPoint = {};
  float DelayPointer = 0;
  bool IsNotFocus = false;  // the player presses the real control and may also press others
  bool IsNPCTip = false;
  DataNPCTip DataNpcTip;
  FIELDS(LayerPath, ButtonPath, ChildButtonPath, OpenerPath, ArrowPoint, DelayPointer, IsNotFocus,
         IsNPCTip, DataNpcTip)
};
REGISTER_RECORD(DataPointer);

// The base of steps that wait for a screen and for a control on it.
class PointingStep : public TourStep {
 public:
  FIELDS(BASE(TourStep))

 protected:
  // Waits until the screen is open. If that takes too long, m_Screen is none.
  Routine AwaitScreen(string path, double patience, float delay) {
    m_Screen = nullptr;
    const auto screen = FindScreen(path);
    double giveUpAt = Time::UnscaledNow() + patience;
    while (screen && !screen->IsVisible() && Time::UnscaledNow() < giveUpAt) {
      co_await engine::NextFrame();
      if (IsPopUpOpen()) giveUpAt = Time::UnscaledNow() + patience;
    }
    if (screen && !screen->IsVisible()) co_await ClearHall();
    if (!screen || !screen->IsVisible()) co_return;
    const float seconds = delay + data::GameConfigModel::I().OnboardingFindDelay;
    if (seconds > 0) co_await engine::Seconds(seconds);
    if (screen) m_Screen = &screen->GetObject();
  }
  // Nothing can be pressed until it is there, or the player could close the screen that is meant.
  Routine Open(const Spotlight* light) {
    OnBlock(true);
    co_await light->Open();
    OnBlock(false);
  }
  // Waits until the control exists and has stopped moving. If that takes too long, m_Control is
  // none.
  Routine AwaitRest(std::function<Control()> find) {
    m_Control = {};
    engine::Vector3 before;
    const double giveUpAt = Time::UnscaledNow() + SecondsToFill;
    while (m_Screen && Time::UnscaledNow() < giveUpAt) {
      const Control control = find();
      if (control && std::exchange(before, control.Element().Position()) == before) {
        m_Control = control;
        co_return;
      }
      co_await engine::NextFrame();
    }
  }

  Ref<Object> m_Screen;
  Control m_Control;

 private:
  // A step that was skipped may have left a screen open, which keeps the hall's own away.
  static Routine ClearHall() {
    const auto controller = engine::FindFirst<hall::VornControllerCommunityHall>();
    if (!controller || !controller->GetHall()) co_return;
    controller->GetHall()->Screens.HideCovering();
    co_await engine::Frames(2);
  }
};
REGISTER_TOUR_STEP(PointingStep);

// Points at several controls, one after the other.
class VornStepPointer : public PointingStep {
 public:
  FIELDS(BASE(PointingStep), m_DataPointers)

 protected:
  virtual Control FindButton(Object& screen, const DataPointer& pointer) const {
    return {screen.Find(pointer.ButtonPath), pointer.ChildButtonPath};
  }

 private:
  static constexpr double m_DenyTime = 10;

  Routine Play() override {
    for (const DataPointer& pointer : m_DataPointers) {
      m_IsPressed = false;
      co_await (pointer.IsNotFocus ? AwaitPress(&pointer) : PointAt(&pointer));
      if (!m_IsPressed) co_return;
    }
    Done();
  }

  // Waits until the control is pressed without pointing at it, for example while an animation
  // plays. Leaving the screen also counts.
  Routine AwaitPress(const DataPointer* pointer) {
    OnBlock(true);
    co_await AwaitScreen(pointer->LayerPath, m_DenyTime, pointer->DelayPointer);
    OnBlock(false);
    if (!m_Screen) co_return;
    m_Control = {};
    for (const auto screen = FindScreen(pointer->LayerPath); !m_IsPressed;) {
      if (!m_Control && (m_Control = FindButton(*m_Screen, *pointer))) {
        m_Control.Listen(*this, [this] { m_IsPressed = true; });
      }
      co_await engine::NextFrame();
      m_IsPressed |= !screen || !screen->IsVisible();
    }
  }

  Routine PointAt(const DataPointer* pointer) {
    Spotlight light;
    light.OnPress = [this](const string&) {
      m_IsPressed = !m_IsOpener;
      m_IsOpened = m_IsOpener;
      m_Control.Press();
    };
    co_await Open(&light);
    while (!m_IsPressed) {
      co_await Find(pointer);
      if (!m_Control) co_return;
      m_IsOpened = false;
      light.Show("", m_Control, pointer->ArrowPoint);
      if (pointer->IsNPCTip) light.ShowTip("", pointer->DataNpcTip);
      co_await light.Hold([this] { return m_IsPressed || m_IsOpened; });
      light.Clear();
    }
  }

  Routine Find(const DataPointer* pointer) {
    m_Control = {};
    co_await AwaitScreen(pointer->LayerPath, m_DenyTime, pointer->DelayPointer);
    co_await AwaitRest([this, pointer] {
      const Control button = FindButton(*m_Screen, *pointer);
      m_IsOpener = !button && !pointer->OpenerPath.empty();
      return m_IsOpener ? Control(m_Screen->Find(pointer->OpenerPath), "") : button;
    });
  }

  std::vector<DataPointer> m_DataPointers;
  bool m_IsPressed = false;
  bool m_IsOpener = false;  // the control only opens the menu that has the right one
  bool m_IsOpened = false;  // the player has pressed the opener
};
REGISTER_TOUR_STEP(VornStepPointer);

// Points at the first entry of a list that has the right id.
class VornStepSelectItem : public VornStepPointer {
 public:
  FIELDS(BASE(VornStepPointer), m_AddressId, m_ContainerPath)

 protected:
  int32_t GetItemId() const { return Settings::GetMetaID(m_AddressId); }
  virtual bool CheckId(const Object& item) const = 0;

 private:
  Control FindButton(Object& screen, const DataPointer& pointer) const override {
    const auto container = screen.Find(m_ContainerPath);
    if (!container) return {};
    for (Object* item : container->Children()) {
      if (item->IsActive() && CheckId(*item)) return {item, pointer.ChildButtonPath};
    }
    return {};
  }

  int m_AddressId = 0;
  string m_ContainerPath;
};
REGISTER_TOUR_STEP(VornStepSelectItem);

class VornStepSelectItemBridge : public VornStepSelectItem {
  bool CheckId(const Object& item) const override {
    const auto cell = item.GetComponent<ui::BridgeUI>();
    return cell && cell->BridgeItem && cell->BridgeItem->Id == GetItemId();
  }
};
REGISTER_TOUR_STEP(VornStepSelectItemBridge);

class VornStepSelectItemShop : public VornStepSelectItem {
  bool CheckId(const Object& item) const override {
    const auto cell = item.GetComponent<ui::DovelShopItemUI>();
    return cell && cell->Product() && cell->Product()->ItemId == GetItemId();
  }
};
REGISTER_TOUR_STEP(VornStepSelectItemShop);

class VornStepSelectItemSkill : public VornStepSelectItem {
  bool CheckId(const Object& item) const override {
    const auto node = item.GetComponent<ui::SkillTreeButton>();
    return node && node->SkillId() == GetItemId();
  }
};
REGISTER_TOUR_STEP(VornStepSelectItemSkill);

// Selects one of the player's items itself, on the page that is open. If it is missing, nothing is
// selected, so that the steps which use it find no button.
class VornStepSelectOwnItem : public PointingStep {
 public:
  FIELDS(BASE(PointingStep), m_AddressId, m_LayerPath)

 private:
  static constexpr double m_DenyTime = 10;

  Routine Play() override {
    Done();
    OnBlock(true);  // until the next step points at something
    co_await AwaitScreen(m_LayerPath, m_DenyTime, 0);
    const auto page = m_Screen ? m_Screen->GetComponentInChildren<ui::IVornInventory>() : nullptr;
    const double giveUpAt = Time::UnscaledNow() + SecondsToFill;
    while (page && !page->SelectItem(Settings::GetMetaID(m_AddressId)) &&
           Time::UnscaledNow() < giveUpAt) {
      co_await engine::NextFrame();
    }
  }

  int m_AddressId = 0;
  string m_LayerPath;
};
REGISTER_TOUR_STEP(VornStepSelectOwnItem);

// Points at several controls at once. Without a condition, any of them ends the step. With a
// condition, only the "continue" control does, and the player may try the others first.
class VornStepMultiPointer : public PointingStep {
 public:
  FIELDS(BASE(PointingStep), m_MainLayerPath, m_ContainPath, m_ArrowPoint, m_DelayPointer,
         m_DataPointers, m_IsCheckCondition, m_ContinuePointer)

 private:
  static constexpr double m_DenyTime = 5;
  static constexpr const char* KEY_CONTINUE_POINTER = "ContinuePointer";

  struct DataSetPoint {
    Control Target;
    TypeArrowPoint ArrowPoint = {};
  };

  Routine Play() override {
    Spotlight light;
    light.OnPress = {this, &VornStepMultiPointer::OnClick};
    co_await Open(&light);
    while (!m_IsOver) {
      co_await AwaitScreen(m_MainLayerPath, m_DenyTime, m_DelayPointer);
      co_await AwaitRest([this] { return FindAll(); });
      if (!m_Control) co_return;
      for (const auto& [key, point] : m_DataSetPointDict) {
        light.Show(key, point.Target, point.ArrowPoint);
        if (m_Tip != nullptr) light.ShowTip(key, *m_Tip);
      }
      co_await light.Hold([this] { return m_IsOver; });
      light.Clear();
    }
    Done();
  }

  // Returns one of the controls. That is enough to wait for, because they all move together.
  Control FindAll() {
    m_DataSetPointDict.clear();
    const auto container = m_ContainPath.empty() ? nullptr : m_Screen->Find(m_ContainPath);
    if (container) {
      for (Object* item : container->Children()) {
        Add("Child" + std::to_string(item->SiblingIndex()), {item, ""}, m_ArrowPoint);
      }
    }
    for (std::size_t i = 0; i < m_DataPointers.size(); ++i) {
      const DataPointer& pointer = m_DataPointers[i];
      const bool isThere = Add(std::to_string(i), FindIn(pointer), pointer.ArrowPoint);
      if (isThere && pointer.IsNPCTip) m_Tip = &pointer.DataNpcTip;
    }
    if (m_DataSetPointDict.empty()) return {};
    const Control first = m_DataSetPointDict.begin()->second.Target;
    if (!m_IsCheckCondition) return first;
    const Control next = FindIn(m_ContinuePointer);
    return Add(KEY_CONTINUE_POINTER, next, m_ContinuePointer.ArrowPoint) ? next : Control();
  }
  Control FindIn(const DataPointer& pointer) const {
    return {m_Screen->Find(pointer.ButtonPath), pointer.ChildButtonPath};
  }
  bool Add(const string& key, const Control& target, TypeArrowPoint arrowPoint) {
    if (target) m_DataSetPointDict[key] = {target, arrowPoint};
    return bool(target);
  }

  void OnClick(const string& key) {
    const auto point = m_DataSetPointDict.find(key);
    if (point == m_DataSetPointDict.end() || !point->second.Target) return;
    const Control target = point->second.Target;
    const bool goesOn = key == KEY_CONTINUE_POINTER;
    if (goesOn && !target.CanInteract()) return;
    m_IsOver = goesOn || !m_IsCheckCondition;
    target.Press();
  }

  string m_MainLayerPath;
  string m_ContainPath;  // every active child of this object is offered
  TypeArrowPoint m_ArrowPoint = {};
  float m_DelayPointer = 0;
  std::vector<DataPointer> m_DataPointers;
  bool m_IsCheckCondition = false;
  DataPointer m_ContinuePointer;

  std::map<string, DataSetPoint> m_DataSetPointDict;
  const DataNPCTip* m_Tip = nullptr;
  bool m_IsOver = false;
};
REGISTER_TOUR_STEP(VornStepMultiPointer);

// Shows a main quest on the quest screen until the player closes it or collects the reward.
class VornStepQuestPopup : public PointingStep {
 public:
  FIELDS(BASE(PointingStep), m_MainQuestAddressId, m_IsClaimReward)

 private:
  static constexpr double m_DenyTime = 10;
  static constexpr const char* PATH_LAYER_QUEST = "Achievement/VornLayerQuest";
  static constexpr const char* PATH_FIND_MAIN_QUEST_GROUP =
      "Background/TabPanel/NormalQuestPanel/Viewport/Content/Main Quest Group";
  static constexpr const char* PATH_FIND_BUTTON_CLAIM = "StatusGroup/ClaimButton";

  Routine Play() override {
    const auto screen = FindScreen(PATH_LAYER_QUEST);
    if (screen && !screen->IsVisible()) {
      framework::ZarnDomainEventSystem::Raise(OnboardingBaseEvent{OnboardingEvent::OpenQuest});
    }
    OnBlock(m_IsClaimReward);
    co_await AwaitScreen(PATH_LAYER_QUEST, SecondsToOpen, 0);
    if (!m_Screen) co_return;
    co_await (m_IsClaimReward ? Claim() : Read(screen));
    // Without the quest there is nothing to read, so the tour goes on in the hall.
    if (!m_IsSeen && screen) co_return screen->DialogHide();
    Done();
  }

  Routine Read(Ref<framework::ZarnBaseDialog> screen) {
    co_await AwaitQuest([this] { return bool(Quest()); });
    m_IsSeen = bool(Quest());
    while (m_IsSeen && screen && screen->IsVisible()) co_await engine::NextFrame();
  }

  Routine Claim() {
    Spotlight light;
    light.OnPress = [this](const string&) {
      m_IsSeen = true;
      m_Control.Press();
    };
    co_await Open(&light);
    while (!m_IsSeen) {
      co_await AwaitQuest([this] { return bool(ClaimButton()); });
      co_await AwaitRest([this] { return ClaimButton(); });
      if (!m_Control) co_return;
      light.Show("", m_Control, TypeArrowPoint::Right);
      co_await light.Hold([this] { return m_IsSeen; });
      light.Clear();
    }
  }

  // Waits for the lobby, which may still have to report that a quest is complete or which one is
  // next.
  static Routine AwaitQuest(std::function<bool()> isThere) {
    const double giveUpAt = Time::UnscaledNow() + m_DenyTime;
    while (!isThere() && Time::UnscaledNow() < giveUpAt) co_await engine::NextFrame();
  }
  // Returns the first main quest. None if it is not the expected one.
  Ref<Object> Quest() const {
    const auto group = m_Screen ? m_Screen->Find(PATH_FIND_MAIN_QUEST_GROUP) : nullptr;
    if (!group || group->Children().empty()) return nullptr;
    const Ref<Object> first = group->Child(0);
    const auto row = first->GetComponent<ui::quests::AchievementUI>();
    const int32_t wanted = Settings::GetMainQuestID(m_MainQuestAddressId);
    return row && row->AchievementId() == wanted ? first : Ref<Object>();
  }
  Control ClaimButton() const {
    const auto quest = Quest();
    return {quest ? quest->Find(PATH_FIND_BUTTON_CLAIM) : nullptr, ""};
  }

  // Long enough for the first opening of a day, which asks the lobby for new quests.
  static constexpr double SecondsToOpen = 15;

  int m_MainQuestAddressId = 0;
  bool m_IsClaimReward = false;
  bool m_IsSeen = false;  // read or claimed
};
REGISTER_TOUR_STEP(VornStepQuestPopup);

}  // namespace
}  // namespace tutorial

#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>

#include "../AwaitThreads.h"
#include "../SetClock.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "economy/AccountGuard.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectTransform.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/core/ZarnFramework.h"
#include "hall/Hall.h"
#include "hall/VornControllerCommunityHall.h"
#include "net/transport/MemoryNetwork.h"

namespace hall {

// The complete game on one device, operated by touch. Each operation makes the phone's application
// the current one, and it stays so. The following lines of a test therefore refer to that phone.
class Phone {
 public:
  struct Surroundings {
    std::string Folder;  // the data folder of the device
    std::string SharedContent;
    std::string Ip;
    net::MemoryNetwork* Network = nullptr;  // none: the real one
    bool HasDisplay = false;
    std::optional<std::pair<int, int>> WindowSize;
    std::function<void()> StepAll;  // advances all applications by one frame
    std::optional<engine::Application::Scope>* Current = nullptr;
  };

  std::string Log;
  std::vector<std::string> Errors;  // the errors in the log

  explicit Phone(Surroundings surroundings) : m_At(std::move(surroundings)) {}
  ~Phone() { Kill(); }

  // Starts the game, with the data that earlier runs have saved.
  void Start() {
    Kill();
    engine::ApplicationOptions options{.IsHeadless = !m_At.HasDisplay,
                                       .ContentFolders = {m_At.SharedContent, "content"},
                                       .PersistentFolder = m_At.Folder};
    if (const char* size = std::getenv("UI_SIZE"))
      std::sscanf(size, "%dx%d", &options.WindowWidth, &options.WindowHeight);
    if (m_At.WindowSize) std::tie(options.WindowWidth, options.WindowHeight) = *m_At.WindowSize;
    m_Game.emplace(std::move(options));
    Use();
    SetClockToNoon();
    m_IsStarting = true;
    engine::Local<engine::Log>().PrintsToConsole = false;
    engine::Local<engine::Log>().Written.Add(this, [this](const engine::LogEntry& entry) {
      Log += entry.Text + "\n";
      if (entry.Kind == engine::LogKind::Error) Errors.push_back(entry.Text);
    });
    if (m_At.HasDisplay) engine::Graphics::Current().IsDrawing = false;
    if (m_At.Network != nullptr) m_At.Network->Join(m_At.Ip);
    engine::Scenes::Current().Load("Scene/Start", engine::SceneMode::Single);
    if (std::getenv("UI_THAI") != nullptr) {
      const auto texts = &framework::ZarnFramework::GetSystem<data::LocalizeSystem>;
      WaitFor([&] { return bool(texts()); });
      framework::Settings()->Data.Language = framework::Culture::TH;
      texts()->SwitchLanguage(framework::Culture::TH);
    }
  }
  // Closes the game's window.
  void Close() {
    m_Game->Quit();
    Kill();
  }
  // Ends the game without notifying the servers.
  void Kill() {
    m_At.Current->reset();
    if (m_At.Network != nullptr && m_Game && !m_Game->IsQuitting()) SetPlugged(false);
    m_Game.reset();
    if (m_At.Network != nullptr) SetPlugged(true);
  }
  // With a port, only the connection to the server at this port breaks.
  void SetPlugged(bool isPlugged, uint16_t serverPort = 0) const {
    m_At.Network->SetPlugged(m_At.Ip, isPlugged, serverPort);
  }
  // Goes offline until the hall has noticed it. Then waits until the game has joined again.
  void LoseConnection() {
    SetPlugged(false);
    if (!WaitFor([this] { return Shows("VornLayerReconnect"); })) Fail("the loss goes unnoticed");
    Wait(1);
    SetPlugged(true);
    if (!WaitFor([this] { return !Shows("VornLayerReconnect"); })) Fail("cannot connect again");
  }
  // The system suspends the game while everybody else goes on.
  void Sleep(double seconds) {
    SetPlugged(false);
    for (m_Slept = 0; *m_Slept < seconds;) m_At.StepAll();
    SetPlugged(true);
    m_Game->Step(*std::exchange(m_Slept, std::nullopt));
  }
  void Step(double seconds) {
    if (m_Slept) {
      *m_Slept += seconds;
    } else if (m_Game) {
      m_Game->Step(seconds);
    }
  }
  Phone& Use() {
    m_At.Current->emplace(*m_Game);
    return *this;
  }

  // Advances all applications until the condition is true on this phone. Returns false after the
  // given time.
  bool WaitFor(const std::function<bool()>& condition, double seconds = 30) {
    Use();
    const double end = engine::Time::UnscaledNow() + seconds;
    while (!condition()) {
      if (engine::Time::UnscaledNow() > end) return false;
      m_At.StepAll();
      Use();
    }
    return true;
  }
  void Wait(double seconds) {
    WaitFor([] { return false; }, seconds);
  }

  // Finds a visible element by its name, by the text that it shows, or by "Outer/Inner" with any of
  // these.
  engine::Ref<engine::Object> Find(std::string_view what) {
    Use();
    for (engine::Object* root : engine::AllRoots()) {
      if (engine::Object* found = Search(*root, what)) return found;
    }
    return nullptr;
  }
  bool Shows(std::string_view what) { return bool(Find(what)); }
  // Returns the text of a label. Empty if no such label is visible.
  std::string TextOf(std::string_view what) {
    const auto element = Find(what);
    return element ? element->GetComponentInChildren<engine::Label>()->Text : "";
  }
  // Returns whether the element is visible and not covered.
  bool CanTap(std::string_view what) {
    const auto element = Find(what);
    const auto hit = element ? engine::Pointers::Current().FindHit(MiddleOf(*element)) : nullptr;
    return hit && (hit->IsBelow(*element) || element->IsBelow(*hit));
  }
  // Waits until the element no longer moves and the player has had time to see it. Returns its
  // position. Throws if that takes too long.
  engine::Vector2 Reach(std::string_view what, double seconds = 30) {
    std::optional<engine::Vector2> before;
    double shownAt = 0;
    const auto isAtRest = [&] {
      const auto middle = CanTap(what) ? std::optional(MiddleOf(*Find(what))) : std::nullopt;
      if (!before) shownAt = engine::Time::UnscaledNow();
      return std::exchange(before, middle) == middle && middle &&
             engine::Time::UnscaledNow() >= shownAt + 0.4;
    };
    if (!WaitFor(isAtRest, seconds)) Fail("cannot reach " + std::string(what));
    return *before;
  }
  void Tap(std::string_view what, double seconds = 30) { TapAt(Reach(what, seconds)); }
  void TapAt(engine::Vector2 point) {
    Touch(engine::TouchPhase::Began, point);
    Touch(engine::TouchPhase::Ended, point);
  }
  void Press(engine::Key key) {
    for (const bool isDown : {true, false}) {
      Use();
      engine::Input::Current().FeedKey(key, isDown);
      Wait(0.1);
    }
  }
  // Taps a text field and types into it.
  void Type(std::string_view field, std::string text) {
    Tap(field);
    engine::Input::Current().FeedText(std::move(text));
    Wait(0.1);
  }
  // Taps an element until the next one appears, for buttons that lead through several steps.
  void TapUntil(std::string_view what, std::string_view next) {
    for (int taps = 0; taps < 10 && !Shows(next); ++taps) {
      if (CanTap(what)) TapAt(MiddleOf(*Find(what)));
      Wait(0.5);
    }
  }
  // Touches an element, drags the finger by this offset, and holds it there.
  void Drag(std::string_view what, engine::Vector2 offset, double seconds) {
    DragFrom(Reach(what, 30), offset, seconds);
  }
  void DragFrom(engine::Vector2 start, engine::Vector2 offset, double seconds) {
    Touch(engine::TouchPhase::Began, start);
    Touch(engine::TouchPhase::Moved, start + offset);
    Wait(seconds);
    Touch(engine::TouchPhase::Ended, start + offset);
  }
  // Holds a finger on an item until it can be dragged, and drops it at another place.
  void Carry(engine::Vector2 from, engine::Vector2 to) {
    Touch(engine::TouchPhase::Began, from);
    Wait(0.5);
    for (const float way : {0.5F, 1.0F}) {
      Touch(engine::TouchPhase::Moved, engine::Lerp(from, to, way));
      Wait(0.1);
    }
    Touch(engine::TouchPhase::Ended, to);
  }

  void AwaitTitle() {
    m_IsStarting = true;
    Reach("Touch2StartButton", 600);
    m_IsStarting = false;
  }
  // Starts at the title screen and signs in. Returns when the lobby has accepted the player.
  void SignIn() {
    AwaitTitle();
    if (std::exchange(m_IsKnown, true)) return Tap("Touch2StartButton");
    for (const char* each :
         {"AgreementPolicyToggle", "Touch2StartButton", "GuestLoginDialog", "StandardButton"}) {
      Tap(each);
    }
  }
  // Signs in as another account after a logout. The servers create it if they do not know it.
  void SignInAs(const std::string& account) {
    m_IsStarting = true;
    Tap("AgreementPolicyToggle", 600);
    m_IsStarting = false;
    for (const char* each : {"Touch2StartButton", "MobileSwitchButton"}) Tap(each);
    Type("PcIdInputField", account);
    Type("PcPasswordInputField", "password");
    Tap("PcLoginButton");
  }
  void AwaitThreads() {
    if (!m_Game || m_Slept) return;
    const engine::Application::Scope scope(*m_Game);
    tests::AwaitThreads();
  }
  bool IsStarting() const { return m_Game && m_IsStarting; }
  bool IsInHall() { return Controller() && Controller()->IsEntered(); }
  void AwaitHall(double seconds = 120) {
    if (!WaitFor([this] { return IsInHall(); }, seconds)) Fail("the hall does not open");
  }
  // Whether the game belongs to this player and waits for the result of a payment.
  bool IsPayingFor(int32_t userId) {
    const engine::Application::Scope scope(*m_Game);
    return data::UserCache()->UserId() == userId && economy::Certainty::Current().HasOpenPayment();
  }
  engine::Ref<VornControllerCommunityHall> Controller() {
    Use();
    return engine::FindFirst<VornControllerCommunityHall>();
  }
  Hall& GetHall() { return *Controller()->GetHall(); }
  // Everything in the backpacks.
  std::vector<economy::SlotRef> Items() {
    Use();
    const auto& owned = economy::VornInventoryManager::I();
    std::vector<economy::SlotRef> items;
    for (const auto& backpack :
         {owned.BackpackFashionList, owned.BackpackCardList, owned.BackpackLootBoxList,
          owned.BackpackMaterialList, owned.BackpackUtilityList}) {
      items.insert(items.end(), backpack.begin(), backpack.end());
    }
    return items;
  }
  // The balances and items that the player sees, by the id of the currency or item.
  std::map<int32_t, int64_t> Riches() {
    std::map<int32_t, int64_t> riches;
    for (const auto& item : Items()) riches[item->ItemId] += item->Quantity;
    for (const auto currency :
         {net::ZarnCurrency::Coin, net::ZarnCurrency::Crystal, net::ZarnCurrency::Ticket}) {
      riches[int32_t(currency)] = GetHall().Money.AmountOf(currency);
    }
    return riches;
  }

  // Saves what the display shows. Does nothing without a display.
  void SavePicture(const std::string& file, double secondsToSettle = 0.4) {
    if (!m_At.HasDisplay) return;
    Wait(secondsToSettle);
    engine::Graphics::Current().IsDrawing = true;
    // Two frames, because figures only get their pose after they have been visible.
    for (int i = 0; i < 2; ++i) m_At.StepAll();
    Use();
    engine::SaveFrame(file);
    engine::Graphics::Current().IsDrawing = false;
  }

 private:
  static engine::Object* Search(engine::Object& object, std::string_view what) {
    if (!object.IsActive()) return nullptr;
    const auto label = object.GetComponent<engine::Label>();
    if (object.Name() == what || (label && label->Text == what)) return &object;
    if (what.starts_with(object.Name() + "/")) what.remove_prefix(object.Name().size() + 1);
    for (engine::Object* child : object.Children()) {
      if (engine::Object* found = Search(*child, what)) return found;
    }
    return nullptr;
  }
  static engine::Vector2 MiddleOf(engine::Object& element) {
    const auto corners = engine::RectOf(element).WorldCorners();
    return {(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2};
  }
  void Touch(engine::TouchPhase phase, engine::Vector2 point) {
    Use();
    engine::Input::Current().FeedTouch(0, phase, point);
    m_At.StepAll();
    Use();
  }
  [[noreturn]] void Fail(const std::string& problem) const {
    std::string shown;
    for (const auto& label : engine::FindAll<engine::Label>()) shown += " | " + label->Text;
    throw std::runtime_error(problem + " on the phone " + m_At.Ip + ", which shows" + shown + "\n" +
                             Log);
  }

  Surroundings m_At;
  std::optional<engine::Application> m_Game;
  std::optional<double> m_Slept;  // none while the game runs
  bool m_IsKnown = false;
  bool m_IsStarting = false;
};

}  // namespace hall

/*
 * Turns input events, which may come at any time, into a state that stays the same for a whole
 * frame. The Feed methods only add to the m_Reported fields. BeginFrame runs in Phase::Arrivals,
 * moves the reports into the fields that are read during the frame, and calls KeysRead after the
 * keys and TouchesRead at the end.
 */
#include "engine/input/Input.h"

#include <algorithm>

#include "engine/core/Application.h"

namespace engine {

Input::Input() {
  Application::Current().AddStep(Phase::Arrivals, [this] { BeginFrame(); });
}

Input& Input::Current() {
  return Local<Input>();
}

bool Input::PointerWentDown() const {
  return std::ranges::count(m_Touches, TouchPhase::Began, &Touch::Phase) > 0;
}

bool Input::WentAnyKeyDown() const {
  // None and Back do not count: Back alone gives 1 > 1, but Back with another key gives 2 > 1.
  return std::ranges::count(m_Pressed, true) > int(WentDown(Key::None)) + int(WentDown(Key::Back));
}

void Input::TakeFinger(int fingerId) {
  for (Touch& touch : m_Touches) touch.IsTaken |= touch.FingerId == fingerId;
}

void Input::FeedTouch(int fingerId, TouchPhase phase, const Vector2& position, double secondsAgo) {
  m_ReportedTouches.push_back(
      {fingerId, phase, position, {}, engine::Time::UnscaledNow() - secondsAgo});
}

void Input::FeedPointer(const Vector2& position) {
  m_ReportedPointer = position;
}

void Input::FeedKey(Key key, bool isDown) {
  m_ReportedKeys.emplace_back(key, isDown);
  // Goes into the text as a character, so that its place among the typed letters is kept.
  if (isDown && key == Key::Backspace) m_ReportedText += Backspace;
}

void Input::FeedText(std::string text) {
  m_ReportedText += text;
}

void Input::FeedWheel(float steps) {
  m_ReportedWheel += steps;
}

void Input::ReleaseAll() {
  m_ReportedKeys.clear();
  std::fill(std::begin(m_Held), std::end(m_Held), false);
  m_ReportedTouches.clear();
  for (const Touch& touch : m_Touches) {
    // Keys are released at once, but touches end in the next BeginFrame, so that readers see the
    // Cancelled phase.
    FeedTouch(touch.FingerId, TouchPhase::Cancelled, touch.Position);
  }
}

void Input::BeginFrame() {
  std::fill(std::begin(m_Pressed), std::end(m_Pressed), false);
  for (const auto& [key, isDown] : m_ReportedKeys) {
    // A repeated report of a held key is no new press. A key that goes down and up between two
    // frames is pressed but not held.
    if (isDown && !m_Held[int(key)]) m_Pressed[int(key)] = true;
    m_Held[int(key)] = isDown;
  }
  m_ReportedKeys.clear();
  KeysRead();

  // An ended touch has been visible for one frame, and is removed now.
  std::erase_if(m_Touches, [](const Touch& touch) { return HasEnded(touch.Phase); });
  for (Touch& touch : m_Touches) {
    touch.Phase = TouchPhase::Stationary;
    touch.Delta = {};
  }
  // If a touch starts and ends between two frames, its end is reported in the next frame.
  std::erase_if(m_ReportedTouches, [this](const Touch& report) { return Take(report); });
  m_Pointer = m_ReportedPointer;

  m_Typed.swap(m_ReportedText);
  m_ReportedText.clear();
  m_Wheel = std::exchange(m_ReportedWheel, 0.0f);
  TouchesRead();
}

bool Input::Take(const Touch& report) {
  const auto known = std::find_if(m_Touches.begin(), m_Touches.end(), [&](const Touch& touch) {
    return touch.FingerId == report.FingerId;
  });
  if (known == m_Touches.end()) {
    // Later reports of an unwanted finger are also dropped here, because it stays unknown.
    const bool isWanted = report.Phase == TouchPhase::Began && (IsMultiTouch || m_Touches.empty());
    if (isWanted) m_Touches.push_back(report);
    return true;
  }
  // False keeps the report for the next frame. If a start, a move and an end arrive together, this
  // frame shows the start, and the next one takes the other two.
  if (known->Phase == TouchPhase::Began || HasEnded(known->Phase)) return false;
  // Several moves in one frame add up: from 10 to 13 and then 18 gives 8.
  known->Delta += report.Position - known->Position;
  known->Position = report.Position;
  known->Phase = report.Phase;
  known->Time = report.Time;
  return true;
}

}  // namespace engine

/*
 * Replaces the sign-in services of Facebook and the platform, so that tests decide how a sign-in
 * ends. Next sets the outcome beforehand, and a sign-in is answered at once unless it is Slow. In
 * that case the callback waits until the test calls Finish. IsIn keeps the resulting state, which
 * signing out clears.
 */
#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "online/authentication/FacebookKit.h"
#include "online/authentication/PlatformAccountKit.h"

namespace boot {

// How the player or the service reacts. With Slow, nothing happens until the test calls Finish.
enum class SignInOutcome { Granted, Cancelled, Refused, Slow };

class FacebookStandIn : public online::FacebookKit {
 public:
  SignInOutcome Next = SignInOutcome::Granted;
  bool IsIn = false;
  int Questions = 0;  // how often the player had to confirm
  std::string ProfileError;

  void Finish(SignInOutcome outcome) {
    // IsIn is set before the callback runs, so code that asks IsLoggedIn from there sees the new
    // state.
    IsIn = outcome == SignInOutcome::Granted;
    LoginResult result;
    if (IsIn) result.Token = {"mali", "t0ken-of-mali"};
    if (outcome == SignInOutcome::Refused) result.Error = "the network says no";
    result.IsCancelled = outcome == SignInOutcome::Cancelled;
    // Needs a waiting callback, so Finish may follow a sign-in that was left Slow, and just once.
    m_Waiting.Take()(result);
  }

  bool IsInitialized() const override { return true; }
  bool IsLoggedIn() const override { return IsIn; }
  void LogInWithReadPermissions(const std::vector<std::string>&,
                                engine::Callback<const LoginResult&> onDone) override {
    ++Questions;
    m_Waiting = std::move(onDone);
    // The callback runs before this function returns, unless the outcome is Slow.
    if (Next != SignInOutcome::Slow) Finish(Next);
  }
  void LogOut() override { IsIn = false; }
  void Get(const std::string&, engine::Callback<const Answer&> onDone) override {
    // The profile is passed even along with an error, so the receiver has to look at the error
    // first.
    onDone({ProfileError, {{"id", "mali"}, {"name", "Mali"}}});
  }

 private:
  engine::Callback<const LoginResult&> m_Waiting;
};

class PlatformAccountStandIn : public online::PlatformAccountKit {
 public:
  SignInOutcome Next = SignInOutcome::Granted;
  bool IsIn = false;

  void Finish(SignInOutcome outcome) {
    IsIn = outcome == SignInOutcome::Granted;
    // For Cancelled, the result keeps the values it is created with.
    Result result;
    if (IsIn) result = {Outcome::Completed, "Mali", "id-token-of-mali", ""};
    if (outcome == SignInOutcome::Refused) result = {Outcome::Failed, "", "", "the phone says no"};
    m_Waiting.Take()(result);
  }

  void SignIn(const std::string&, engine::Callback<const Result&> onDone) override {
    m_Waiting = std::move(onDone);
    if (Next != SignInOutcome::Slow) Finish(Next);
  }
  void SignOut() override { IsIn = false; }

 private:
  engine::Callback<const Result&> m_Waiting;
};

// Adds a stand-in to the current application:
//   FacebookStandIn& facebook = Install<FacebookStandIn>();
template <class StandIn>
StandIn& Install() {
  auto standIn = std::make_unique<StandIn>();
  // The reference is taken before the ownership moves away. It belongs to the application that was
  // current, so a new application needs a new Install.
  StandIn& installed = *standIn;
  StandIn::Use(std::move(standIn));
  return installed;
}

}  // namespace boot

#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Enum.h"
#include "framework/cache/ZarnBaseLocalCache.h"

namespace framework {

ENUM(QualityLevelType, int32_t, Default = -1, Low, High);
ENUM(FrameRateType, int32_t, Default = -1, Fps30, Fps60, HalfVSync, VSync);
ENUM(AllowMatchInvitationType, int32_t, Any, FriendOnly, GuildMemberOnly, Off);
ENUM(ShowMatchHistoryType, int32_t, Public, FriendAndGuild, FriendOnly, GuildOnly, Private);
ENUM(AutoTargetPriority, int32_t, Any, PlayerFirst, MonsterFirst);
ENUM(TargetConditionPriority, int32_t, LowestHPPercent, LowestHPAmount, Nearest, None);
ENUM(PickUpType, int32_t, Manual, Auto, AutoThenEquip);
ENUM(Server, int32_t, SEA, Thailand, China, US, EU);
ENUM(Culture, int32_t, None, TH, EN, KR, CN);
ENUM(ShowPlayerType, int32_t, MinPlayerShow, MidPlayerShow, MaxPlayerShow);

// The player's settings on this device.
class VornSettingLocalCache : public ZarnLocalCacheOf<VornSettingLocalCache> {
 public:
  static constexpr const char* Key = "GAME_SETTING";
  struct SerializableData {
    QualityLevelType QualityLevel = QualityLevelType::High;
    bool IsFirstGraphicSetup = false;
    bool CameraShake = true;
    AllowMatchInvitationType AllowMatchInvitation = AllowMatchInvitationType::Any;
    ShowMatchHistoryType ShowMatchHistory = ShowMatchHistoryType::Public;
    bool RecieveNotifications = true;
    float BgmVolume = 1;
    bool BgmTurnOn = true;
    float SfxVolume = 1;
    bool SfxTurnOn = true;
    float VoiceChatVolume = 1;
    bool VoiceChatTurnOn = true;
    framework::AutoTargetPriority AutoTargetPriority = framework::AutoTargetPriority::Any;
    TargetConditionPriority TargerConditionPriority = TargetConditionPriority::Nearest;
    PickUpType WeaponPickupType = PickUpType::Manual;
    PickUpType EquipmentPickupType = PickUpType::Manual;
    PickUpType ConsumablePickupType = PickUpType::Auto;
    bool TurnOnTouchEffect = true;
    bool TurnOnHepticFeedback = true;
    bool ShowDirectionToSafezone = true;
    bool LockDpadPosition = true;
    float DpadPositionX = 0;
    float DpadPositionY = 0;
    bool HideEffect = false;
    bool IsVibrate = true;
    bool ShowPvpPveButtons = true;
    framework::Server Server = framework::Server::SEA;
    Culture Language = Culture::EN;
    ShowPlayerType ShowPlayer = ShowPlayerType::MidPlayerShow;
    FrameRateType FramRate = FrameRateType::Fps60;
    FIELDS(QualityLevel, IsFirstGraphicSetup, CameraShake, AllowMatchInvitation, ShowMatchHistory,
           RecieveNotifications, BgmVolume, BgmTurnOn, SfxVolume, SfxTurnOn, VoiceChatVolume,
           VoiceChatTurnOn, AutoTargetPriority, TargerConditionPriority, WeaponPickupType,
           EquipmentPickupType, ConsumablePickupType, TurnOnTouchEffect, TurnOnHepticFeedback,
           ShowDirectionToSafezone, LockDpadPosition, DpadPositionX, DpadPositionY, HideEffect,
           IsVibrate, ShowPvpPveButtons, Server, Language, ShowPlayer, FramRate)

    engine::Vector2 DpadPosition() const { return {DpadPositionX, DpadPositionY}; }
    void SetDpadPosition(engine::Vector2 position);
    // The suffix of the matching content: "hd" or "sd".
    std::string GetVariantsQuality() const {
      return QualityLevel == QualityLevelType::Low ? "sd" : "hd";
    }
  };
  SerializableData Data;
  // Raised with the names of the quality and the frame rate whenever a frame rate is applied.
  engine::Event<const std::string&, const std::string&> OnApplied;

  // Applies the stored frame rate and quality when the program starts.
  void ApplyAtStart();
  // Returns the quality that suits this device.
  static QualityLevelType RecommendedQuality();
  // Default applies the stored frame rate.
  void SetFPS(FrameRateType fps);
  // Also changes effects and content, and saves the setting.
  void SetQuality(QualityLevelType quality);
  // The path with the suffix of the chosen quality, if this device has that bundle.
  std::string GetPathVariantsQuality(const std::string& path) const;
};

// The current application's settings; none until the cache service has started.
VornSettingLocalCache* Settings();

}  // namespace framework

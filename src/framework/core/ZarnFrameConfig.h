/*
 * Holds the settings from which ZarnFramework fills ZarnFrameWorkStatic when it starts.
 */
#pragma once

#include <string>

#include "engine/reflect/Fields.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace framework {

// The settings of the application object in its scene.
struct ZarnFrameConfig {
  ZarnBuildMode m_BuildMode = ZarnBuildMode::Dev;
  TestMode m_TestMode = TestMode::Normal;
  // ZarnFrameworkConfig.txt can replace this role before the services are created.
  ZarnServerMode m_ServerMode = ZarnServerMode::Client;
  // ZarnFrameWorkStatic::PlatformRuntime does not come from here but from the platform the program
  // is compiled for.
  int32_t platform = PlatformAndroid;
  int32_t screenWidth = 1920;
  int32_t screenHeight = 1080;
  std::string TargetAssembly = "Zarn.Vorn";
  std::string TargetEditorAssembly;
  bool StandAloneMode = false;
  int32_t SleepTimeout = -1;  // -1: the screen never sleeps

  bool isServer() const { return m_ServerMode == ZarnServerMode::Server; }
  bool isLocal() const { return m_TestMode == TestMode::Local; }

  FIELDS(m_BuildMode, m_TestMode, m_ServerMode, platform, screenWidth, screenHeight, TargetAssembly,
         TargetEditorAssembly, StandAloneMode, SleepTimeout)
};

}  // namespace framework

/*
 * Turns scene names into square cells of a grid and compares the followed object's position with
 * them. OnCreate fills the list of sections; OnUpdate then unloads distant sections and starts at
 * most one load, whose callback sets the flags that later updates read. UnloadingRange must exceed
 * LoadingRange, otherwise a section between the two would load and unload in turn.
 */
#include "presentation/map/SectionStreamer.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(SectionStreamer, "Zarn.Vorn.Map.SectionStreamer");

void SectionStreamer::OnCreate() {
  for (const std::string& name : Names) {
    int column = 0, row = 0;
    const std::size_t cell = name.rfind("_x");
    if (cell == std::string::npos ||
        std::sscanf(name.c_str() + cell, "_x%d_z%d", &column, &row) != 2) {
      engine::LogError("The name of the map section " + name + " does not say where it lies.");
      continue;
    }
    // With a size of 40, "_x2_z-1" gets its centre at (100, 0, -20).
    m_Sections.push_back({name, engine::Vector3(column + 0.5f, 0, row + 0.5f) * SectionSize});
  }
}

float SectionStreamer::DistanceTo(const Section& section) const {
  const engine::Vector3 way = Player->Position() - section.Center;
  // Measures to the edge of the square along the farther axis, and is negative inside it: with a
  // size of 40, an offset of (30, 5) gives 30 - 20 = 10.
  return std::max(std::fabs(way.x), std::fabs(way.z)) - SectionSize / 2;
}

float SectionStreamer::LoadingProgress() const {
  if (!IsStreaming || !Player) return 0;
  int wanted = 0, loaded = 0;
  for (const Section& section : m_Sections) {
    if (DistanceTo(section) > LoadingRange) continue;
    ++wanted;
    loaded += section.IsLoaded;
  }
  // With no section in range there is nothing to wait for, so the progress is complete.
  return wanted ? float(loaded) / float(wanted) : 1;
}

void SectionStreamer::OnUpdate() {
  if (!IsStreaming || !Player || m_IsLoading) return;
  Section* nearest = nullptr;
  for (Section& section : m_Sections) {
    const float distance = DistanceTo(section);
    if (section.IsLoaded) {
      if (distance > UnloadingRange) Unload(section);
    } else if (distance <= LoadingRange && (!nearest || distance < DistanceTo(*nearest))) {
      nearest = &section;
    }
  }
  if (nearest) Load(*nearest);
}

void SectionStreamer::Load(Section& section) {
  m_IsLoading = true;
  // The reference to the section stays valid while the streamer lives, because m_Sections grows
  // only in OnCreate. The name is copied, because the section is gone if the streamer is.
  LoadSceneAsync(section.Name, [self = engine::Ref(this), &section, name = section.Name] {
    if (!self) {
      engine::Scenes::Current().Unload(name);
      return;
    }
    self->m_IsLoading = false;
    section.IsLoaded = true;
    // UnloadAllScenes skips a section that is still loading, so it is unloaded here once it
    // arrives.
    if (!self->IsStreaming) self->Unload(section);
  });
}

void SectionStreamer::Unload(Section& section) {
  section.IsLoaded = false;
  UnloadSceneAsync(section.Name);
}

void SectionStreamer::UnloadAllScenes() {
  IsStreaming = false;
  for (Section& section : m_Sections) {
    if (section.IsLoaded) Unload(section);
  }
}

}  // namespace presentation

#pragma once

#include <vector>

#include "framework/layers/ZarnBaseDialog.h"
#include "presentation/map/SectionStreamer.h"

namespace presentation {

// Controls all streamers of the current map together.
class VornWorldStreamer : public engine::Component {
 public:
  void AddStreamers(std::vector<engine::Ref<SectionStreamer>> streamers) {
    m_Streamers = std::move(streamers);
  }
  // Adds all streamers below its object.
  void AddStreamer();
  const std::vector<engine::Ref<SectionStreamer>>& Streamers() const { return m_Streamers; }

  void Active();
  void AddPlayer(engine::Ref<engine::Object> player);
  // Unloads all sections and destroys the streamers.
  void UnLoadScenes();

  FIELDS(m_Streamers)

 private:
  std::vector<engine::Ref<SectionStreamer>> m_Streamers;
};

// A screen that contains a map's streamers.
class VornLayerWorldStreamer : public framework::ZarnBaseDialog {
 public:
  void AddPlayerToStreamer(engine::Ref<engine::Object> player) {
    m_WorldStreamer->AddPlayer(player);
  }

  FIELDS(BASE(ZarnBaseDialog), m_WorldStreamer)

 private:
  engine::Ref<VornWorldStreamer> m_WorldStreamer;
};

// Gives the streamer on the same object a number.
class StreamerBridgeInstance : public engine::Component {
 public:
  int32_t StreamerID = 0;

  engine::Ref<SectionStreamer> StreamerInstnce() const {
    return GetObject().GetComponent<SectionStreamer>();
  }

  FIELDS(StreamerID)
};

}  // namespace presentation

/*
 * Passes commands on to a list of section streamers. The list has to be filled before Active and
 * AddPlayer, which reach only the streamers in it at that moment; a streamer starts no load until
 * it has had both.
 */
#include "presentation/map/VornWorldStreamer.h"

#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(VornWorldStreamer, "Zarn.Vorn.Map.VornWorldStreamer");
REGISTER_CLASS(VornLayerWorldStreamer, "Zarn.Vorn.UI.VornLayerWorldStreamer");
REGISTER_CLASS(StreamerBridgeInstance, "Zarn.Vorn.Map.StreamerBridgeInstance");

void VornWorldStreamer::AddStreamer() {
  m_Streamers = GetObject().GetComponentsInChildren<SectionStreamer>();
}

void VornWorldStreamer::Active() {
  for (const auto& streamer : m_Streamers) streamer->IsStreaming = true;
}

void VornWorldStreamer::AddPlayer(engine::Ref<engine::Object> player) {
  for (const auto& streamer : m_Streamers) streamer->Player = player;
}

void VornWorldStreamer::UnLoadScenes() {
  // Empties the list first, so that a second call finds nothing to unload.
  for (const auto& streamer : std::exchange(m_Streamers, {})) {
    if (!streamer) continue;
    streamer->UnloadAllScenes();
    streamer->GetObject().Destroy();
  }
}

}  // namespace presentation

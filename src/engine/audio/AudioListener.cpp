/*
 * Enters the listener in the current AudioPlayer while it is enabled, and passes pauses on to the
 * player, which pauses its device.
 */
#include "engine/audio/AudioListener.h"

#include "engine/audio/AudioPlayer.h"
#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(AudioListener, "Engine.AudioListener");

void AudioListener::OnEnable() {
  AudioPlayer::Current().Add(*this);
}

void AudioListener::OnDisable() {
  AudioPlayer::Current().Remove(*this);
}

void AudioListener::OnPause(bool isPaused) {
  AudioPlayer::Current().SetPaused(isPaused);
}

}  // namespace engine

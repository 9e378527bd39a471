#pragma once

#include <memory>
#include <string>

#include "engine/audio/Samples.h"

namespace engine {

// Decodes an Ogg Vorbis file piece by piece.
class VorbisReader : public SampleReader {
 public:
  // None if the file is invalid or has more than two channels. The bytes must outlive the reader.
  static std::unique_ptr<VorbisReader> Open(const std::string& bytes);
  ~VorbisReader() override;

  int Rate() const { return m_Rate; }
  int Channels() const { return m_Channels; }
  int64_t FrameCount() const { return m_FrameCount; }
  void Seek(int64_t frame) override;
  int Read(int16_t* values, int frames) override;

 private:
  struct File;
  explicit VorbisReader(const std::string& bytes);

  std::unique_ptr<File> m_File;
  int m_Rate = 0;
  int m_Channels = 0;
  int64_t m_FrameCount = 0;
};

}  // namespace engine

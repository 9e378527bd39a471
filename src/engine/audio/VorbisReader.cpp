/*
 * Decodes Ogg Vorbis from bytes in memory to 16-bit samples. The callbacks in File present the
 * string to libvorbisfile as a read-only file, with Place as the position. Open hands out a reader
 * only if the stream has a playable format. Seek and Read share one decoder state, so each Read
 * continues where the last call stopped.
 */
#include "engine/audio/VorbisReader.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <bit>
#include <cstdio>
#include <cstring>

namespace engine {

struct VorbisReader::File {
  const std::string& Bytes;
  std::size_t Place = 0;
  OggVorbis_File Vorbis{};
  bool IsOpen = false;

  static std::size_t Read(void* to, std::size_t size, std::size_t count, void* source) {
    File& file = *static_cast<File*>(source);
    // Place never exceeds the size, as Seek refuses such a target, so the subtraction cannot wrap.
    // At the end the length is 0.
    const std::size_t length = std::min(size * count, file.Bytes.size() - file.Place);
    std::memcpy(to, file.Bytes.data() + file.Place, length);
    file.Place += length;
    return size ? length / size : 0;
  }
  static int Seek(void* source, ogg_int64_t offset, int from) {
    File& file = *static_cast<File*>(source);
    const auto end = int64_t(file.Bytes.size());
    const int64_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? int64_t(file.Place) : end;
    if (start + offset < 0 || start + offset > end) return -1;
    file.Place = std::size_t(start + offset);
    return 0;
  }
  static long Tell(void* source) { return long(static_cast<File*>(source)->Place); }
};

VorbisReader::VorbisReader(const std::string& bytes) : m_File(new File{bytes}) {
  const ov_callbacks callbacks{&File::Read, &File::Seek, nullptr, &File::Tell};
  OggVorbis_File& vorbis = m_File->Vorbis;
  m_File->IsOpen = ov_open_callbacks(m_File.get(), &vorbis, nullptr, 0, callbacks) == 0;
  if (!m_File->IsOpen) return;
  const vorbis_info* info = ov_info(&vorbis, -1);
  m_Rate = int(info->rate);
  m_Channels = info->channels;
  m_FrameCount = std::max<int64_t>(0, ov_pcm_total(&vorbis, -1));
}

VorbisReader::~VorbisReader() {
  if (m_File->IsOpen) ov_clear(&m_File->Vorbis);
}

std::unique_ptr<VorbisReader> VorbisReader::Open(const std::string& bytes) {
  std::unique_ptr<VorbisReader> reader(new VorbisReader(bytes));
  // After a failed open, rate and channels are still 0, which IsPlayable rejects.
  return IsPlayable(reader->m_Rate, reader->m_Channels) ? std::move(reader) : nullptr;
}

void VorbisReader::Seek(int64_t frame) {
  ov_pcm_seek(&m_File->Vorbis, frame);
}

int VorbisReader::Read(int16_t* values, int frames) {
  constexpr int isBigEndian = std::endian::native == std::endian::big;
  const int frameSize = m_Channels * int(sizeof(int16_t));
  char* to = reinterpret_cast<char*>(values);
  int left = frames * frameSize;
  while (left > 0) {
    int section = 0;
    // One call may return less than requested, hence the loop. The 2 and 1 ask for signed 16-bit
    // values.
    const long read = ov_read(&m_File->Vorbis, to, left, isBigEndian, 2, 1, &section);
    if (read == OV_HOLE) continue;  // damaged pages are skipped
    if (read <= 0) break;
    to += read;
    left -= int(read);
  }
  // If 1000 stereo frames are requested and 1000 of the 4000 bytes are left, the result is 1000 -
  // 1000 / 4 = 750.
  return frames - left / frameSize;
}

}  // namespace engine

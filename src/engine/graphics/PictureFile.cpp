/*
 * Turns PNG and JPEG files into textures and sprites, and textures into PNG files. DecodePicture
 * only reads the size from the header and returns a texture of that size at once; DecodePixels
 * supplies the pixels later, turned upside down and with colours in the clear areas. Two
 * importers, registered when the program starts, connect this with the assets. The sprite importer
 * builds on the texture one.
 */
#include "engine/graphics/PictureFile.h"

#include <SDL_image.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/content/Assets.h"
#include "engine/content/ContentSource.h"
#include "engine/core/Log.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/graphics/TextureOnDevice.h"
#include "engine/text/Format.h"

namespace engine {
namespace {

// Must stand above the importers, which use it: the variables of one file are initialized from top
// to bottom.
const std::vector<std::string> Endings{".png", ".jpg", ".jpeg"};

struct FreeSurface {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

// Textures are stored from bottom to top, and surfaces from top to bottom.
void CopyRows(const uint8_t* from, int fromPitch, uint8_t* to, int toPitch, int width, int height) {
  for (int row = 0; row < height; ++row) {
    // Goes row by row, because a surface can have unused bytes at the end of each row, so that its
    // pitch exceeds width * 4.
    std::memcpy(to + std::ptrdiff_t(height - 1 - row) * toPitch,
                from + std::ptrdiff_t(row) * fromPitch, std::size_t(width) * 4);
  }
}

// Interpolation mixes neighbouring pixels. Most programs store transparent pixels as black, which
// would cause dark edges. So each of them gets the colour of the nearest visible pixel.
void ColorClearPixels(uint8_t* pixels, int width, int height) {
  constexpr int Unknown = 0xffff;
  std::vector<uint16_t> distances(std::size_t(width) * std::size_t(height));
  const auto takeFrom = [&](std::size_t pixel, std::size_t other) {
    // The sum is an int, so Unknown + 1 does not wrap to 0, and a pixel without a colour never
    // passes one on.
    if (distances[other] + 1 >= distances[pixel]) return;
    distances[pixel] = uint16_t(distances[other] + 1);
    // Only red, green and blue are copied. The alpha stays 0.
    std::copy_n(pixels + other * 4, 3, pixels + pixel * 4);
  };
  bool hasClear = false;
  for (std::size_t i = 0; i < distances.size(); ++i) {
    const bool isClear = pixels[i * 4 + 3] == 0;
    distances[i] = isClear ? Unknown : 0;
    hasClear = hasClear || isClear;
  }
  // In a completely clear picture, all distances stay Unknown and nothing changes.
  if (!hasClear) return;
  // Distances spread in two passes, first from the left and the previous row, then from the right
  // and the next row. In a row of clear, clear, visible, only the second pass reaches the clear
  // pixels, with distances 1 and 2.
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      const std::size_t i = std::size_t(y) * std::size_t(width) + std::size_t(x);
      if (x > 0) takeFrom(i, i - 1);
      if (y > 0) takeFrom(i, i - std::size_t(width));
    }
  }
  for (int y = height; y-- > 0;) {
    for (int x = width; x-- > 0;) {
      const std::size_t i = std::size_t(y) * std::size_t(width) + std::size_t(x);
      if (x + 1 < width) takeFrom(i, i + 1);
      if (y + 1 < height) takeFrom(i, i + std::size_t(width));
    }
  }
}

// Reads a big-endian number. 0 beyond the end.
int64_t NumberAt(std::string_view bytes, std::size_t at, std::size_t length) {
  int64_t number = 0;
  if (at + length > bytes.size()) return 0;
  // A char can be signed. Without the cast, 0xff would be added as -1 and spoil the higher bytes.
  for (const char byte : bytes.substr(at, length)) number = number << 8 | uint8_t(byte);
  return number;
}

struct PictureSize {
  int64_t Width = 0;
  int64_t Height = 0;

  bool IsWithin(int maxSide) const {
    return std::min(Width, Height) > 0 && std::max(Width, Height) <= maxSide;
  }
};

// The size according to the file's header. Empty if it is neither a PNG nor a JPEG file.
PictureSize AnnouncedSize(std::string_view bytes) {
  // The width and the height follow the name of the first chunk, with four bytes each. If the file
  // ends too early they are 0, which IsWithin refuses.
  if (bytes.starts_with("\x89PNG") && bytes.size() > 16 && bytes.substr(12, 4) == "IHDR")
    return {NumberAt(bytes, 16, 4), NumberAt(bytes, 20, 4)};
  if (!bytes.starts_with("\xff\xd8")) return {};
  // Each segment of a JPEG file is a marker and a length. The one that starts the frame has the
  // size.
  for (std::size_t at = 2; NumberAt(bytes, at, 1) == 0xff; at += 2 + NumberAt(bytes, at + 2, 2)) {
    const int64_t marker = NumberAt(bytes, at + 1, 1);
    // After the marker and the length come one byte for the precision, two for the height and two
    // for the width.
    if (marker >= 0xc0 && marker <= 0xc2)
      return {NumberAt(bytes, at + 7, 2), NumberAt(bytes, at + 5, 2)};
    const bool isTableOrNote =
        marker == 0xc4 || marker == 0xdb || marker == 0xdd || (marker >= 0xe0 && marker != 0xff);
    if (!isTableOrNote) break;
  }
  return {};
}

// All clear if the file is damaged. Works on any thread.
std::vector<uint8_t> DecodePixels(const std::string& bytes, const PictureSize& size) {
  // Must not happen on two threads at once.
  [[maybe_unused]] static const int decoders = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
  Surface surface(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1));
  if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
    surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
  std::vector<uint8_t> pixels(std::size_t(size.Width) * std::size_t(size.Height) * 4);
  // The texture already has the announced size, and the buffer was made for it. A surface of
  // another size would make CopyRows write beyond the end.
  if (!surface || surface->w != size.Width || surface->h != size.Height) {
    LogError(Format("a picture of {0} x {1} pixels is damaged", size.Width, size.Height));
    SDL_TLSCleanup();  // SDL's own message would outlast this thread
    return pixels;
  }
  CopyRows(static_cast<const uint8_t*>(surface->pixels), surface->pitch, pixels.data(),
           surface->w * 4, surface->w, surface->h);
  ColorClearPixels(pixels.data(), surface->w, surface->h);
  return pixels;
}

}  // namespace

Shared<Texture> DecodePicture(const std::string& bytes, int maxSide) {
  const PictureSize size = AnnouncedSize(bytes);
  if (!size.IsWithin(maxSide)) return {};
  const auto texture = New<Texture>(int(size.Width), int(size.Height), std::vector<uint8_t>());
  TextureOnDevice& copy = texture->OnDevice.Get();
  copy.FreesPixels = true;
  // Captures a copy of the bytes, since the caller's string can be gone when the worker runs.
  copy.FilePixels.emplace([bytes, size] { return DecodePixels(bytes, size); });
  return texture;
}

bool SavePng(const Texture& picture, const std::string& file) {
  const Surface surface(SDL_CreateRGBSurfaceWithFormat(0, picture.Width(), picture.Height(), 32,
                                                       SDL_PIXELFORMAT_RGBA32));
  if (!surface) return false;
  CopyRows(PixelsOf(picture).data(), picture.Width() * 4, static_cast<uint8_t*>(surface->pixels),
           surface->pitch, picture.Width(), picture.Height());
  std::error_code error;
  // The error is ignored: if the folder is really missing, saving fails below. A file name without
  // a folder also ends up here.
  std::filesystem::create_directories(std::filesystem::path(file).parent_path(), error);
  return IMG_SavePNG(surface.get(), file.c_str()) == 0;
}

static const bool isTextureImported = AddImporter(
    {.Type = &typeid(Texture),
     .Endings = Endings,
     .Import = [](const std::string&, const std::string& bytes) -> std::shared_ptr<Asset> {
       const Shared<Texture> texture = DecodePicture(bytes);
       if (!texture) return nullptr;
       texture->HasMipmaps = true;
       return texture.Pointer();
     },
     .NeedsDevice = true});

// A picture without more is a sprite too.
static const bool isSpriteImported = AddImporter(
    {.Type = &typeid(Sprite),
     .Endings = Endings,
     .Import = [](const std::string& file, const std::string&) -> std::shared_ptr<Asset> {
       auto sprite = std::make_shared<Sprite>();
       // Loads the texture under the same path, so the sprite refers to that asset and the bytes
       // are not decoded here.
       sprite->Picture = Assets::Current().Load<Texture>(WithoutEnding(file));
       return sprite->Picture ? sprite : nullptr;
     },
     .NeedsDevice = true,
     .FindPart = [](std::string_view path, std::string_view name) -> std::shared_ptr<Asset> {
       // Finds a named sprite in the atlas at this path, if there is one.
       if (!Assets::Current().Exists(path)) return nullptr;
       const Shared<SpriteAtlas> atlas = Assets::Current().Load<SpriteAtlas>(path);
       return atlas ? atlas->GetSprite(name).Pointer() : nullptr;
     }});

}  // namespace engine

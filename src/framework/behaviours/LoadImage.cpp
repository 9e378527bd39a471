/*
 * Fetches a picture in a routine that waits for the request, decodes the bytes and passes the
 * texture on.
 */
#include "framework/behaviours/LoadImage.h"

#include "engine/graphics/PictureFile.h"
#include "engine/http/HttpRequest.h"
#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(LoadImage, "Zarn.Vorn.Ui.LoadImage");

namespace {

// 512 << 10 is 524288 bytes, or 512 KiB.
constexpr int64_t MaxBytes = 512 << 10;
constexpr int MaxSide = 1024;
constexpr double MostSeconds = 10;

}  // namespace

void LoadImage::Load(std::string path, Callback cb) {
  StartRoutine(Fetch(std::move(path), std::move(cb)));
}

engine::Routine LoadImage::Fetch(std::string path, Callback cb) {
  const auto request = engine::HttpRequest::Send(
      {.Address = path, .MaxBytes = MaxBytes, .TimeoutSeconds = MostSeconds});
  co_await request;
  if (request->HasFailed()) co_return;
  // Data that cannot be decoded ends here without a callback.
  if (auto picture = engine::DecodePicture(request->Bytes(), MaxSide); picture && cb) cb(picture);
}

}  // namespace framework

#include "framework/behaviours/LoadImage.h"

#include "engine/graphics/PictureFile.h"
#include "engine/http/HttpRequest.h"
#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(LoadImage, "Zarn.Vorn.Ui.LoadImage");

void LoadImage::Load(std::string path, Callback cb) {
  StartRoutine(Fetch(std::move(path), std::move(cb)));
}

engine::Routine LoadImage::Fetch(std::string path, Callback cb) {
  const std::shared_ptr<engine::HttpRequest> request = engine::HttpRequest::Get(path);
  co_await request;
  if (request->HasFailed()) co_return;
  if (auto picture = engine::DecodePicture(request->Bytes()); picture && cb) cb(picture);
}

}  // namespace framework

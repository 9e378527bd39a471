#include "ui/hud/party/PlayerInfoBroadcast.h"

#include <algorithm>
#include <string>

#include "battle/actors/VornActorCharacter.h"
#include "engine/core/Object.h"
#include "engine/graphics/PictureFile.h"
#include "engine/graphics/Texture.h"
#include "engine/http/HttpRequest.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/RawImage.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Routine;
using engine::Shared;
using engine::Sprite;

REGISTER_CLASS(PlayerInfoBroadcast, "Zarn.Vorn.Widget.PlayerInfoBroadcast");

namespace {

constexpr int64_t MaxAvatarBytes = 512 << 10;
constexpr int MaxAvatarSide = 1024;
constexpr double AvatarSeconds = 10;

}  // namespace

void PlayerInfoBroadcast::SetOrder(const Shared<Sprite>& sprite) {
  ShowSprite(m_PlayerOrder, sprite);
}

void PlayerInfoBroadcast::SetSelected(bool isSelected) {
  SetShown(m_Selected, isSelected);
}

void PlayerInfoBroadcast::DownloadImage() {
  if (!Actor() || !GetObject().IsActiveInScene()) return;
  const std::string& address = Actor()->UserDetail->Data->AvatarUrl;
  if (address.starts_with("http://") || address.starts_with("https://"))
    StartRoutine(Download(address));
}

Routine PlayerInfoBroadcast::Download(std::string address) {
  const auto request = engine::HttpRequest::Send(
      {.Address = address, .MaxBytes = MaxAvatarBytes, .TimeoutSeconds = AvatarSeconds});
  co_await request;
  if (request->HasFailed()) co_return;
  const auto picture = engine::DecodePicture(request->Bytes(), MaxAvatarSide);
  if (!picture) co_return;
  PlayerIconImage->Texture = picture;
  SetShown(PlayerIconImage, true);
}

}  // namespace ui

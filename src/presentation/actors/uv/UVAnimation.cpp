/*
 * Lends out copies of animation assets from a pool sorted by name, and samples them. Get loads an
 * asset at the first request for its name, then reuses returned copies or clones the asset.
 * SampleAnimation picks the offset for a time and writes it to the copy's renderer, and Return
 * makes the copy available again.
 */
#include "presentation/actors/uv/UVAnimation.h"

#include <cmath>
#include <unordered_map>

#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/reflect/Describe.h"

namespace presentation {

using engine::Shared;

REGISTER_RECORD(UVAnimation::UVFrame);
REGISTER_CLASS(UVAnimation, "Zarn.Vorn.Actor.UVAnimation");

namespace {

struct Bucket {
  Shared<UVAnimation> Origin;
  std::vector<Shared<UVAnimation>> Free;
};
struct Buckets : std::unordered_map<std::string, Bucket> {};

}  // namespace

Shared<UVAnimation> UVAnimation::GetUVAnimation(const std::string& name) {
  engine::Assets& assets = engine::Assets::Current();
  const std::string path = "UVAnimations/" + name;
  // Most clips have no such file, so a missing one is no error.
  return assets.Exists(path + ".xml") ? assets.Load<UVAnimation>(path) : nullptr;
}

Shared<UVAnimation> UVAnimation::Get(const std::string& name) {
  const auto [entry, isNew] = engine::Local<Buckets>().try_emplace(name);
  Bucket& bucket = entry->second;
  // A missing asset leaves a bucket without an origin, so later calls return null without looking
  // for the file again until Init.
  if (isNew) bucket.Origin = GetUVAnimation(name);
  if (!bucket.Origin) return nullptr;
  if (bucket.Free.empty()) bucket.Free.push_back(bucket.Origin.Clone());
  const Shared<UVAnimation> clone = bucket.Free.back();
  bucket.Free.pop_back();
  // Return finds the bucket by this name, so it must not change while the copy is in use.
  clone->animationName = name;
  return clone;
}

void UVAnimation::Return(const Shared<UVAnimation>& uvAnimation) {
  Buckets& buckets = engine::Local<Buckets>();
  const auto entry = buckets.find(uvAnimation->animationName);
  // A copy that was still in use during Init may find no bucket, and is then dropped.
  if (entry == buckets.end() || !entry->second.Origin) return;
  // Detaches the copy from its last user's renderer.
  uvAnimation->renderer = entry->second.Origin->renderer;
  entry->second.Free.push_back(uvAnimation);
}

void UVAnimation::Init() {
  engine::Local<Buckets>().clear();
}

void UVAnimation::SampleAnimation(float animationTime) {
  // The exact end still belongs to the round that ends there.
  if (loop && length > 0 && animationTime > length) {
    // With length 2, time 5 becomes 5 - 2 * 2 = 1, while time 4 becomes 4 - 1 * 2 = 2, the end and
    // not the start.
    animationTime -= (std::ceil(animationTime / length) - 1) * length;
  }
  engine::Vector2 offset;
  for (const UVFrame& frame : frames) {
    // The last frame that has begun wins, which relies on the order of the frames. Before the
    // first one, the offset keeps its default.
    if (frame.time > animationTime) break;
    offset = frame.offset;
  }
  SetOffset(offset);
}

void UVAnimation::SetOffset(engine::Vector2 offset) {
  // The first two numbers are the scale and the last two the offset.
  if (renderer) renderer->Overrides.SetVector("_MainTex_ST", {1, 1, offset.x, offset.y});
}

}  // namespace presentation

/*
 * Registers the TextAsset class and an importer that keeps the bytes of a file unchanged.
 */
#include "engine/content/TextAsset.h"

#include "engine/content/Assets.h"
#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(TextAsset, "Engine.TextAsset");

// The variable exists for its initializer, whose call adds the importer.
static const bool isImported = AddImporter(
    {.Type = &typeid(TextAsset),
     .Endings = {".txt", ".json", ".csv", ".xml", ".bytes"},
     .Import = [](const std::string&, const std::string& bytes) -> std::shared_ptr<Asset> {
       auto asset = std::make_shared<TextAsset>();
       asset->Text = bytes;
       return asset;
     }});

}  // namespace engine

#include "Commands.h"

#include <algorithm>
#include <filesystem>
#include <iostream>

#include "Content.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"

namespace tools {

using engine::Format;
using engine::ToLower;
using std::string;

namespace {

using Words = std::vector<string>;

bool Say(const string& line, bool isSuccess = true) {
  std::cout << line << "\n";
  return isSuccess;
}

bool ReportCounts(const Words& sources, const Words& targets) {
  Say(Format("SourceObject total: {0}\nTargetObject total: {1}", sources.size(), targets.size()));
  if (sources.empty()) return Say("SourceObject is 0", false);
  return !targets.empty() || Say("TargetObject is 0", false);
}

bool MeshAssign(const Words& words) {
  const Words meshes = ListFiles(words[0], ".obj"), templates = ListFiles(words[2], ".xml");
  if (!ReportCounts(meshes, templates)) return false;
  string successes, failures;
  for (const string& mesh : meshes) {
    if (NameOf(mesh).find(words[1]) == string::npos) continue;
    const auto target = std::ranges::find_if(templates, [&](const string& path) {
      return HaveSameKey(NameOf(mesh), words[1], NameOf(path), words[3]) &&
             !Template(path).Components("MeshRenderer").empty();
    });
    if (target == templates.end()) {
      failures += Format("Cannot find target of {0}\n", NameOf(mesh));
      continue;
    }
    const Template object(*target);
    const pugi::xml_node renderer = object.Components("MeshRenderer").front();
    SetMember(renderer, "SharedMesh", mesh);
    if (words.size() > 4) SetMember(renderer, "Materials", words[4]);
    object.Save();
    successes += Format("Mesh {0} > {1} : success!\n", NameOf(mesh), NameOf(*target));
  }
  std::cout << successes << failures;
  return failures.empty();
}

bool AssignMaterialToTemplate(const Words& words) {
  const Template object(words[0]);
  if (!object) return Say("Can't Find Target Object", false);
  const auto renderers = object.Components("MeshRenderer");
  for (const string& material : ListFiles(words[1], ".xml")) {
    string name = NameOf(material);
    while (name.find("M_") != string::npos) name.erase(name.find("M_"), 2);
    const auto renderer = std::ranges::find_if(renderers, [&](pugi::xml_node node) {
      return node.parent().attribute("name").value() == name;
    });
    if (renderer != renderers.end()) SetMember(*renderer, "Materials", material);
  }
  object.Save();
  return true;
}

bool AddSceneNamesToSpliter(const Words& words) {
  const Template object(words[0]);
  const auto streamers = object.Components("Streamer");
  if (streamers.empty()) return Say("Can't Find Target Object", false);
  for (const pugi::xml_node streamer : streamers) {
    string names;
    for (const string& scene : ListFiles(streamer.attribute("Path").value(), ".xml")) {
      if (NameOf(scene).starts_with(words[1] + "_x"))
        names += (names.empty() ? "" : ",") + NameOf(scene);
    }
    if (!names.empty()) SetMember(streamer, "Names", names);
  }
  object.Save();
  return true;
}

bool UvTransfer(const Words& words) {
  const Template source(words[0]);
  const string target = words[1];
  if (!source) return Say("Can't Find Source Object", false);
  if (!std::filesystem::exists("content/" + target + ".obj"))
    return Say("Can't Find Target Object", false);
  const auto ending = [](const string& name) {
    return ToLower(name.substr(name.rfind('_') == string::npos ? 0 : name.rfind('_')));
  };
  const bool isForced = words.size() > 2 && words[2] == "--force";
  bool isDone = false;
  for (const pugi::xml_node renderer : source.Components("MeshRenderer")) {
    const string name = renderer.parent().attribute("name").value();
    if (!isForced && ending(name) != ending(NameOf(target))) continue;
    isDone = CopySecondUvs(renderer.attribute("SharedMesh").value(), target);
    Say("Transfer UV2 from " + name + " to " + NameOf(target) +
        (isDone ? " success!!" : " fail!!"));
    if (isForced) break;
  }
  return isDone;
}

bool UvTransferBatch(const Words& words) {
  const Words sources = ListFiles(words[0], ".xml"), meshes = ListFiles(words[2], ".obj");
  if (!ReportCounts(sources, meshes)) return false;
  string successes, failures;
  for (const string& mesh : meshes) {
    const string name = NameOf(mesh);
    if (ToLower(name).find(ToLower(words[3])) == string::npos) continue;
    const auto source = std::ranges::find_if(sources, [&](const string& path) {
      if (!HaveSameKey(ToLower(NameOf(path)), ToLower(words[1]), ToLower(name), ToLower(words[3])))
        return false;
      const Template object(path);
      const auto renderers = object.Components("MeshRenderer");
      if (renderers.empty()) return false;
      return CopySecondUvs(renderers.front().attribute("SharedMesh").value(), mesh) ||
             Say(NameOf(path) + ":" + name + " unsuccessful transfer UV", false);
    });
    if (source == sources.end()) {
      failures += Format("Cannot find target of {0}\n", name);
    } else {
      successes += Format("{0} > {1} : success!\n", NameOf(*source), name);
    }
  }
  std::cout << successes << failures;
  return failures.empty();
}

const struct {
  const char* Name;
  std::size_t LeastWords;
  bool (*Run)(const Words&);
  const char* Usage;
} Commands[] = {{"meshes", 4, &MeshAssign,
                 "MESHES PREFIX TEMPLATES PREFIX [MATERIAL]\n    puts each mesh into the template "
                 "that is named alike behind the prefixes"},
                {"materials", 2, &AssignMaterialToTemplate,
                 "TEMPLATE MATERIALS\n    gives the material M_NAME to the object NAME"},
                {"sections", 2, &AddSceneNamesToSpliter,
                 "TEMPLATE NAME\n    lists the scenes NAME_xN_zN of a streamer's folder in it"},
                {"uv", 2, &UvTransfer,
                 "TEMPLATE MESH [--force]\n    copies the second texture coordinates of the part "
                 "whose name ends alike"},
                {"uvs", 4, &UvTransferBatch,
                 "TEMPLATES PREFIX MESHES PREFIX\n    does the same for whole folders"}};

}  // namespace

int RunCommand(std::vector<string> words) {
  for (const auto& command : Commands) {
    if (words.size() <= command.LeastWords || words[0] != command.Name) continue;
    words.erase(words.begin());
    std::ranges::transform(words, words.begin(), ContentPath);
    return command.Run(words) ? 0 : 1;
  }
  std::cerr << "Changes files below content/, named by their paths there.\n";
  for (const auto& command : Commands)
    std::cerr << "royale_assets " << command.Name << " " << command.Usage << "\n";
  return 2;
}

}  // namespace tools

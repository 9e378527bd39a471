/*
 * Runs one of eleven commands that edit templates, scenes and meshes below content/ in bulk.
 * RunCommand finds the command in a table, checks that it got enough words and passes them on
 * without the name. A typical command loads a Template, changes nodes in it and calls Save last.
 * The nodes are pugixml handles into the document, so a change through them reaches the template
 * they came from, even a const one. Commands print what they did and return whether they
 * succeeded, which becomes the exit code.
 */
#include "Commands.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <iostream>
#include <map>
#include <optional>
#include <utility>

#include "Content.h"
#include "Placement.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"

namespace tools {

using engine::Format;
using engine::ToLower;
using std::string;

namespace {

using Words = std::vector<string>;

// Returns the given flag, so that a command can print its reason and fail in one statement.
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
    // Names are compared first, so only templates that are named alike get loaded. The target
    // needs a renderer because front() below relies on one.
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
    // M_ is cut out wherever it stands, so M_Roof goes to the object Roof. A material without such
    // an object is passed over.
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
    // With the word Isle, this gathers names such as Isle_x0_z0 and Isle_x0_z1, joined by commas.
    // A streamer whose folder has none keeps its old list.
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
  // Takes the name from its last underscore on, in small letters, so House_LOD1 and Wall_lod1
  // count as alike. A name without an underscore is compared whole.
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
    // With --force the names are not compared, so the first renderer is taken and the rest are
    // left out.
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
    // The search does the copying as well. If a copy fails, the report yields false and the search
    // goes on with the next source, so the source that is found is one whose copy has succeeded.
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

// Reads the grid cell of a map section from its name, which ends in _xN_zN. None for other names.
std::optional<std::pair<int, int>> CellOf(const string& section) {
  int x = 0, z = 0;
  // sscanf reads signs too, so Isle_x3_z-2 gives (3, -2). Both numbers have to be read, hence the
  // comparison with 2, and whatever follows them is not looked at.
  const std::size_t numbers = section.find("_x");
  if (numbers == string::npos || std::sscanf(section.c_str() + numbers, "_x%d_z%d", &x, &z) != 2)
    return std::nullopt;
  return std::pair(x, z);
}

bool MoveAreasToTheirSections(const Words& words) {
  // Text that is no number becomes 0 and is refused here, before anything is divided by it.
  const float gridSize = engine::TryParseFloat(words[1]).value_or(0);
  if (gridSize <= 0) return Say("The size of a section must be above 0", false);
  // All sections are loaded before the first area moves, because a move can change two of them.
  // They are saved together at the end for the same reason.
  std::map<std::pair<int, int>, Template> sections;
  for (const string& path : ListFiles(words[0], ".xml")) {
    const auto cell = CellOf(NameOf(path));
    if (!cell) continue;
    sections.emplace(*cell, path);
    Say(Format("Loaded map {0} as [{1},{2}]", NameOf(path), cell->first, cell->second));
  }
  bool isDone = !sections.empty();
  for (const auto& [home, section] : sections) {
    for (const pugi::xml_node area : section.Components("AreaEffect")) {
      const pugi::xml_node object = area.parent();
      // Axis 0 is x and axis 2 is z. With a size of 100, an area at x = 250 and z = 99 belongs to
      // cell (2, 0).
      const std::pair cell(int(WorldPosition(object, 0) / gridSize),
                           int(WorldPosition(object, 2) / gridSize));
      const auto target = sections.find(cell);
      if (target == sections.end()) {
        // The area stays where it is and the command fails in the end, but the other areas are
        // still moved.
        isDone = Say(Format("Cannot relocate {0} to grid [{1},{2}]",
                            object.attribute("name").value(), cell.first, cell.second),
                     false);
      } else if (cell != home || object.parent() != section.Root()) {
        MoveBelow(object, target->second.Root());
      }
    }
  }
  for (const auto& [cell, section] : sections) section.Save();
  return isDone;
}

bool GatherHidingAreas(const Words& words) {
  const Template scene(words[0]);
  if (!scene) return Say("Can't Find Target Object", false);
  // Counted before anything moves and including areas that are in place already, so a second run
  // also succeeds.
  const Words::size_type count = scene.Objects("hidingarea").size();
  const auto known = scene.Objects("hidings");
  pugi::xml_node group = known.empty() ? scene.Root().append_child("object") : known.front();
  if (known.empty()) group.append_attribute("name") = "hidings";
  for (const pugi::xml_node area : scene.Objects("hidingarea")) {
    if (area.parent() != group) MoveBelow(area, group);
  }
  scene.Save();
  return Say(Format("{0} hiding areas", count), count > 0);
}

// Finds the part anywhere in the name, not only at its start. An object without a name gives an
// empty text and does not match.
bool HasName(pugi::xml_node object, std::string_view part) {
  return std::string_view(object.attribute("name").value()).find(part) != string::npos;
}

// Moving an object creates it and everything below it again, so the search restarts at the top.
template <class Test>
void MoveEach(const Template& scene, pugi::xml_node parent, Test isMeant) {
  while (const pugi::xml_node object = scene.Root().find_node(isMeant)) MoveBelow(object, parent);
}

bool UnsetParent(const Words& words) {
  const Template scene(words[0]);
  if (!scene) return Say("Can't Find Target Object", false);
  const auto isDetachable = [](pugi::xml_node node) {
    return std::ranges::any_of(
        std::initializer_list<const char*>{"Prefab_", "Meridon32_", "CastlePrefab_",
                                           "CulvertPrefab_", "Terrain_", "Group2"},
        [&](const char* prefix) { return HasName(node, prefix); });
  };
  // An object directly below another detachable one stays there and travels with it. After a move
  // the parent is the root, so the test no longer fits and the search comes to an end.
  MoveEach(scene, scene.Root(), [&](pugi::xml_node node) {
    return isDetachable(node) && node.parent() != scene.Root() && !isDetachable(node.parent());
  });
  scene.Save();
  return true;
}

bool GatherColliders(const Words& words) {
  const Template scene(words[0]);
  const auto named = scene.Objects(words[1]);
  if (named.empty()) return Say("Please set a new collider parent", false);
  const pugi::xml_node parent = named.front();
  // Leaves out the new parent itself and whatever contains it: an object cannot go below its own
  // descendant, and moving it would create the parent again while the handle still means the old
  // one. A moved object has the right parent, so the search ends.
  MoveEach(scene, parent, [&](pugi::xml_node node) {
    return HasName(node, "ObstacleCollider") && node.parent() != parent && node != parent &&
           !node.find_node([&](pugi::xml_node below) { return below == parent; });
  });
  scene.Save();
  return true;
}

bool SetInsideHouseSingleTrigger(const Words& words) {
  constexpr const char* trigger = "InsideHouseSingleTrigger";
  const Template scene(words[0]);
  if (!scene) return Say("Can't Find Target Object", false);
  const auto insides = scene.Root().select_nodes("//object[contains(@name, 'Group5')]");
  for (const pugi::xpath_node& inside : insides) {
    // A trigger from an earlier run is used again, so the command can be repeated without adding a
    // second one.
    if (!inside.node().child(trigger)) inside.node().prepend_child(trigger);
    // Looks only among the children of the same parent. A neighbour named Group2_a gives
    // ../Group2_a, and without one the member becomes none.
    const pugi::xpath_node house = inside.parent().select_node("object[contains(@name, 'Group2')]");
    SetMember(inside.node().child(trigger), "TriggerHouseObject",
              house ? "../" + string(house.node().attribute("name").value()) : "none");
  }
  scene.Save();
  return Say(Format("{0} houses", insides.size()), !insides.empty());
}

bool RemoveNavBlocks(const Words& words) {
  const Template scene(words[0]);
  if (!scene) return Say("Can't Find Target Object", false);
  int count = 0;
  // Searches anew after each removal, because blocks inside the removed one are gone with it.
  // Those are not counted: a block with two others inside counts as one.
  while (const auto block = scene.Root().select_node("//object[contains(@name, 'NavBlock')]")) {
    block.parent().remove_child(block.node());
    ++count;
  }
  scene.Save();
  return Say(Format("{0} blocks", count), count > 0);
}

const struct {
  const char* Name;
  // Counts the words after the command's name. More are allowed, which is how the optional ones
  // get through.
  std::size_t LeastWords;
  bool (*Run)(const Words&);
  const char* Usage;
} Commands[] = {
    {"meshes", 4, &MeshAssign,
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
     "TEMPLATES PREFIX MESHES PREFIX\n    does the same for whole folders"},
    {"areas", 2, &MoveAreasToTheirSections,
     "SCENES SIZE\n    moves each area effect into the scene NAME_xN_zN where it stands"},
    {"hidings", 1, &GatherHidingAreas,
     "SCENE\n    puts all objects named hidingarea below one named hidings"},
    {"unsetparent", 1, &UnsetParent,
     "SCENE\n    moves buildings, terrain and other large things to the top of the scene"},
    {"colliders", 2, &GatherColliders,
     "SCENE PARENT\n    puts all objects whose name contains ObstacleCollider below one"},
    {"houses", 1, &SetInsideHouseSingleTrigger,
     "SCENE\n    lets each Group5 hide the Group2 beside it while somebody is inside"},
    {"navblocks", 1, &RemoveNavBlocks,
     "SCENE\n    removes all objects whose name contains NavBlock"}};

}  // namespace

int RunCommand(std::vector<string> words) {
  for (const auto& command : Commands) {
    // The size includes the command's name, so uv with its two words needs at least three. The
    // size is checked first, so words[0] is not read from an empty list.
    if (words.size() <= command.LeastWords || words[0] != command.Name) continue;
    words.erase(words.begin());
    std::ranges::transform(words, words.begin(), ContentPath);
    return command.Run(words) ? 0 : 1;
  }
  std::cerr << "Changes files below content/, named by their paths there.\n";
  for (const auto& command : Commands)
    std::cerr << "royale_assets " << command.Name << " " << command.Usage << "\n";
  // An unknown command and one with too few words end alike, with a code that differs from the 1
  // of a failed command.
  return 2;
}

}  // namespace tools

/*
 * Turns a code address into a readable function name. dladdr finds the module that holds the
 * address. For this program itself, the name comes from the symbol table of its executable
 * instead, which is read at the first such request into a sorted map and kept from then on. The
 * symbol is demangled at the end, or returned as it is if that fails.
 */
#include "engine/core/FunctionName.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <elf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>
#include <map>

namespace engine {
namespace {

struct Function {
  uint64_t Size = 0;
  const char* Name = nullptr;
};

// Returns the functions of this program by their distance from its start. The dynamic loader does
// not know all of them. The names stay in the mapped file.
std::map<uint64_t, Function> ReadOwnFunctions() {
  std::map<uint64_t, Function> functions;
  const int file = open("/proc/self/exe", O_RDONLY | O_CLOEXEC);
  struct stat facts {};
  if (file < 0 || fstat(file, &facts) != 0) return functions;
  const void* mapped = mmap(nullptr, std::size_t(facts.st_size), PROT_READ, MAP_PRIVATE, file, 0);
  // The mapping does not need the open file.
  close(file);
  if (mapped == MAP_FAILED) return functions;
  const char* bytes = static_cast<const char*>(mapped);
  const auto* header = reinterpret_cast<const Elf64_Ehdr*>(bytes);
  const auto* sections = reinterpret_cast<const Elf64_Shdr*>(bytes + header->e_shoff);
  for (int i = 0; i < header->e_shnum; ++i) {
    if (sections[i].sh_type != SHT_SYMTAB) continue;
    // For a symbol table, sh_link is the index of the section that holds its names.
    const char* names = bytes + sections[sections[i].sh_link].sh_offset;
    const auto* symbols = reinterpret_cast<const Elf64_Sym*>(bytes + sections[i].sh_offset);
    for (uint64_t k = 0; k < sections[i].sh_size / sizeof(Elf64_Sym); ++k) {
      if (ELF64_ST_TYPE(symbols[k].st_info) != STT_FUNC || symbols[k].st_size == 0) continue;
      functions[symbols[k].st_value] = {symbols[k].st_size, names + symbols[k].st_name};
    }
  }
  return functions;
}

const char* FindOwnFunction(uint64_t distance) {
  static const std::map<uint64_t, Function> functions = ReadOwnFunctions();
  // Takes the last function that starts at or before the distance. With functions at 100 (size 20)
  // and 200, distance 110 gives the first, as 10 < 20. Distance 150 lies in the gap between them,
  // as 50 is not below 20, and gives none.
  auto found = functions.upper_bound(distance);
  if (found == functions.begin()) return nullptr;
  --found;
  return distance - found->first < found->second.Size ? found->second.Name : nullptr;
}

}  // namespace

std::string FunctionNameAt(const void* address) {
  static const void* const ownStart = [] {
    Dl_info own{};
    dladdr(reinterpret_cast<const void*>(&FunctionNameAt), &own);
    return own.dli_fbase;
  }();
  Dl_info place{};
  if (dladdr(address, &place) == 0) return "";
  const char* symbol = place.dli_sname;
  if (place.dli_fbase == ownStart) {
    symbol = FindOwnFunction(
        uint64_t(static_cast<const char*>(address) - static_cast<const char*>(place.dli_fbase)));
  }
  if (symbol == nullptr) return "";
  int status = 0;
  char* name = abi::__cxa_demangle(symbol, nullptr, nullptr, &status);
  std::string text = name != nullptr ? name : symbol;
  // The demangler allocates with malloc. Freeing null is allowed.
  std::free(name);
  return text;
}

}  // namespace engine

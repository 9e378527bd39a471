/*
 * Feeds arbitrary bytes to ReadJson and aborts, which the fuzzer reports, if an accepted text does
 * not survive being written and read again. The application is made on the first call and kept for
 * all later ones, while the rows are new for each input.
 */
#include <cstdlib>

#include "engine/content/Json.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"

namespace {

struct Row {
  int8_t Small = 0;
  uint64_t Big = 0;
  double Rate = 0;
  bool IsOn = false;
  std::string Name;
  engine::DateTime Date;
  engine::Vector3 Place;
  engine::List<engine::List<int>> Numbers;
  engine::List<engine::Shared<Row>> Rows;
  engine::Dict<int, std::string> Names;
  FIELDS(AS("s", Small), AS("b", Big), AS("r", Rate), AS("o", IsOn), AS("n", Name), AS("d", Date),
         AS("p", Place), AS("l", Numbers), AS("w", Rows), AS("m", Names))
};
REGISTER_RECORD(Row);

}  // namespace

// Anything that can be read must be the same after writing and reading it again.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, std::size_t size) {
  static auto* application = new engine::Application();
  engine::Application::Scope scope(*application);
  engine::Local<engine::Log>().PrintsToConsole = false;
  Row row;
  if (!engine::ReadJson({reinterpret_cast<const char*>(data), size}, row)) return 0;
  // The input itself may differ from this text, for instance in spacing or left-out members, so
  // the comparison starts from the first written form.
  const std::string text = engine::WriteJson(row);
  Row again;
  if (!engine::ReadJson(text, again) || engine::WriteJson(again) != text) std::abort();
  return 0;
}

#include "engine/json/JsonErrors.h"

#include "engine/base/Format.h"

namespace Orvane {

JsonSyntaxError::JsonSyntaxError(std::string reason, int line, int column)
    : JsonError(Format("{0} (line {1}, position {2})", reason, line, column)),
      Reason(std::move(reason)),
      Line(line),
      Column(column) {}

JsonMismatchError::JsonMismatchError(std::string reason, const std::string& path, int line)
    : JsonError(Format("{0} (path '{1}', line {2})", reason, path, line)),
      Reason(std::move(reason)),
      Path(path),
      Line(line) {}

}  // namespace Orvane

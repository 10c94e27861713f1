/*
 * Reads a path as text and, if the reader belongs to an authored file, has that file check it at
 * once; an empty path is not checked.
 */
#include "engine/assets/AssetPath.h"

#include "engine/assets/AuthoredFile.h"

namespace Orvane::AssetPath {

void Read(JsonReader& reader, std::string& path) {
    ReadOfKind(reader, path, nullptr);
}

void ReadOfKind(JsonReader& reader, std::string& path, const std::type_info* wanted) {
    reader.ReadInto(path);
    auto* file = static_cast<AuthoredFile*>(reader.AuthoredFile());
    if (file && !path.empty()) file->CheckPath(reader, wanted);
}

}  // namespace Orvane::AssetPath

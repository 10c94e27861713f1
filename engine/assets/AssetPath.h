#pragma once

// Forms for a text member that names an asset which the game loads later. In authored data a path that leads nowhere
// is then reported as the file is read, not when the thing is first wanted. It is kept as written; empty means none.
//
//     rules.Member(&EnemyData::ArtPath).Form(AssetPath::ReadOf<EnemyView>);

#include <string>
#include <typeinfo>

#include "engine/base/Orvane.h"

namespace Orvane {
class JsonReader;
}

namespace Orvane::AssetPath {

/// Loads nothing.
void Read(JsonReader& reader, std::string& path);

void ReadOfKind(JsonReader& reader, std::string& path, const std::type_info* wanted);

/// Loads the asset, to see that it is a `T` or a template with one on its root.
template <class T>
void ReadOf(JsonReader& reader, std::string& path) {
    ReadOfKind(reader, path, &typeid(T));
}

}  // namespace Orvane::AssetPath

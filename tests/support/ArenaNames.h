#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/assets/AssetFiles.h"
#include "engine/device/Device.h"
#include "engine/json/JsonReader.h"

namespace Veskar {

/// The files in Data/Arena that are arenas, so that no list can forget one: "SeaFloor".
inline std::vector<std::string> ArenaNames() {
    const auto folder = OpenAssetFolder(Device::ShippedFolder());
    std::vector<std::string> names;
    for (const std::string& file : folder->List("Data/Arena/", Subfolders::Skip)) {
        JsonReader reader(*folder->Read(file));
        reader.Next();
        const auto kind = reader.FindMember("$type");
        if (kind && kind->Text() == "ArenaData") names.emplace_back(LastWordOf(WithoutExtension(file)));
    }
    std::ranges::sort(names);
    return names;
}

}  // namespace Veskar

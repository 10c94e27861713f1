/*
 * Builds the objects of a scene under a holder, from a file that is opened anew by each call.
 * `Has` and `Read` both go through `OpenScene`, so a file without "Objects" is reported and counts
 * as no scene for either.
 */
#include "engine/assets/AuthoredScenes.h"

#include "engine/assets/TreeReader.h"
#include "engine/base/Global.h"

namespace Orvane {
namespace {

std::optional<AssetLibrary::Document> OpenScene(const std::string& name) {
    auto document = Global<AssetLibrary>().OpenDocument("Scenes/" + name);
    if (!document || document->Reader.FindMember("Objects")) return document;

    ReportInFile(document->File, document->Reader.Line(), "a scene lists its \"Objects\"");
    return std::nullopt;
}

}  // namespace

bool AuthoredScenes::Has(const std::string& name) {
    return OpenScene(name).has_value();
}

void AuthoredScenes::Read(const std::string& name, SceneObject& holder) {
    auto document = OpenScene(name);
    if (!document) return;

    TreeReader tree(Global<AssetLibrary>());
    tree.Build(std::move(*document), holder);
    // Comes after the whole tree stands, since a reference may lead to any object in it.
    tree.ReadComponents();
}

}  // namespace Orvane

#pragma once

#include "engine/base/Log.h"
#include "engine/json/JsonReader.h"

namespace Orvane {

class AssetLibrary;
class SceneObject;

/// "assets/Data/Enemy/Brute.json:14: message". Line 0 stands for the file as a whole. A template is
/// read anew for each use, so what has been told once is not told again.
void ReportInFile(const std::string& file, int line, const std::string& message, LogLevel level = LogLevel::Warning);

/// Of all that lies below it, for suggestions.
std::vector<std::string> PathsOfChildren(const SceneObject& parent, const std::string& prefix);

/// What references mean in one file, and where its faults go.
class AuthoredFile final : public IAuthoredFile {
public:
    /// A file that is read as a part of an `outer` one shares that one's limit on reports.
    AuthoredFile(AssetLibrary& library, std::string name, AuthoredFile* outer = nullptr)
        : _library(library), _name(std::move(name)), _reportCount(outer ? outer->_reportCount : _ownReportCount) {}
    AuthoredFile(const AuthoredFile&) = delete;

    void Report(int line, const std::string& message) override;
    void* Resolve(JsonReader& reader, const TypeInfo& link) override;
    /// Why a path gives nothing. `kind` is what the message calls the thing.
    std::string WhyNotLoaded(std::string_view kind, std::string_view path) const;
    /// Fails unless there is an asset at the path under the reader; with `wanted`, one that is loaded now and is such.
    void CheckPath(const JsonReader& reader, const std::type_info* wanted);

    /// In a template or scene: where "@/" begins, and how the file itself calls that object.
    SceneObject* Root = nullptr;
    std::string RootName;
    /// Where "@." begins.
    SceneObject* Current = nullptr;

private:
    void* ResolveAsset(const JsonReader& reader, std::string_view path, const std::type_info& wanted);
    void* ResolveObject(const JsonReader& reader, std::string_view path, const std::type_info& wanted) const;
    SceneObject* FindObject(std::string_view path) const;

    AssetLibrary& _library;
    std::string _name;
    int _ownReportCount = 0;
    int& _reportCount;
};

}  // namespace Orvane

/*
 * Serves the game's configuration from a folder as if it were downloaded, and keeps a copy in a
 * cache folder. FetchConfig waits a frame, lets TakeConfig choose between the fresh document and
 * the kept one, and then raises the result with its origin. Signing in only sets a flag.
 */
#include "standins/cloud/FolderCloud.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/ReadFile.h"
#include "engine/base/ReplaceFile.h"
#include "engine/base/Tasks.h"
#include "engine/net/Network.h"

namespace Veskar::StandIns {
namespace {

namespace fs = std::filesystem;
using Game::ConfigOrigin;
using Game::ConfigRequestStatus;

// An error while looking, such as a denied access, counts as no file.
bool Exists(const fs::path& path) {
    std::error_code ignored;
    return fs::is_regular_file(path, ignored);
}

// Both throws land in the catch below, so an unreadable file, bad JSON and a root that is no
// object all give a warning and no document.
std::optional<JsonValue> ReadDocument(const fs::path& path) {
    try {
        const std::optional<std::string> text = ReadFile(path);
        if (!text) throw Error("It cannot be read.");
        JsonValue document = JsonValue::Parse(*text);
        if (!document.IsObject()) throw Error("It is no object.");
        return document;
    } catch (const Error& fault) {
        Log::Warning(Format("{0} is no configuration: {1}", path.string(), fault.what()));
        return std::nullopt;
    }
}

}  // namespace

Task<> FolderCloud::Initialise(std::string) {
    co_return;
}

Task<> FolderCloud::SignInAnonymously() {
    _isSignedIn = true;
    co_return;
}

bool FolderCloud::HasInternetConnection() const {
    return Network::GetReachability() != Reachability::None;
}

Task<> FolderCloud::FetchConfig() {
    const Ref self(this);
    RequestStatus = ConfigRequestStatus::Pending;
    // Puts the result off by a frame, so a caller can still subscribe after the call and sees
    // Pending until then.
    co_await NextFrame();
    if (!self) co_return;

    const ConfigOrigin origin = TakeConfig();
    // A cached configuration counts as a success too; only having neither document is a failure.
    RequestStatus = origin == ConfigOrigin::Default ? ConfigRequestStatus::Failed : ConfigRequestStatus::Success;
    FetchCompleted.Raise(RequestStatus, origin);
}

ConfigOrigin FolderCloud::TakeConfig() {
    const std::optional<JsonValue> kept = Exists(_cache / _fileName) ? ReadDocument(_cache / _fileName) : std::nullopt;
    const std::optional<JsonValue> fresh = Download();
    // Written only when it differs from the kept one, which includes having none.
    if (fresh && fresh != kept) Keep(*fresh);

    _config = fresh.value_or(kept.value_or(JsonValue()));
    if (fresh) return ConfigOrigin::Remote;
    return kept ? ConfigOrigin::Cached : ConfigOrigin::Default;
}

std::optional<JsonValue> FolderCloud::Download() const {
    if (!HasInternetConnection()) return std::nullopt;
    // A missing document is an empty configuration, not a failure: it counts as Remote and
    // replaces the kept one. Being offline or having an unreadable document falls back to the
    // cache instead.
    if (_documents.empty() || !Exists(_documents / _fileName)) return JsonValue::Object({});
    return ReadDocument(_documents / _fileName);
}

void FolderCloud::Keep(const JsonValue& config) const {
    const std::string path = _cache / _fileName;
    std::error_code failure;
    fs::create_directories(_cache, failure);
    if (!failure) failure = ReplaceFile(path, path + ".draft", config.ToJson());
    // A failure is only logged, as the fresh configuration is used all the same.
    if (failure) Log::Warning(Format("The configuration cannot be kept in {0}: {1}", path, failure.message()));
}

}  // namespace Veskar::StandIns

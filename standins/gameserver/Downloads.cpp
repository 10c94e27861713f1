/*
 * Lists and serves files straight from the disk, with nothing cached, so a changed folder shows in
 * the next answer. Names come from NamesIn, and a version or address from a request is compared
 * with those listings before it becomes part of a path. FilesIn builds the links that the
 * manifests carry, and TellFile takes those links apart again, one step at a time.
 */
#include "standins/gameserver/Downloads.h"

#include <algorithm>

#include "engine/base/ReadFile.h"
#include "engine/base/Text.h"
#include "engine/net/Address.h"
#include "services/files/Cryptography.h"

namespace Veskar::StandIns {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view k_filesRoute = "/files/";

// The uuid and the versionName are both filled with the folder's name, so the id in the list is
// also the one that the manifest's route takes. Values are given by position: keep the order of
// the members.
struct VersionEntry {
    std::string uuid;
    std::string versionName;
    DateTime updatedAt;
    std::string gameCode = "local";
    ORVANE_MEMBERS(VersionEntry, (), uuid, versionName, updatedAt, gameCode)
};

struct VersionsAnswer {
    std::vector<VersionEntry> versionedManifests;
    ORVANE_MEMBERS(VersionsAnswer, (), versionedManifests)
};

struct ManifestAnswer {
    struct File {
        std::string uuid;
        std::string fileName;
        std::string link;
        std::string md5;
        std::int64_t size = 0;
        std::vector<std::string> deviceType{"any"};
        std::vector<std::string> language{"any"};
        std::vector<std::string> contentScale{"any"};
        std::string gameCode = "local";
        bool processed = true;
        ORVANE_MEMBERS(File, (), uuid, fileName, link, md5, size, deviceType, language, contentScale, gameCode,
                       processed)
    };

    // Inherits the entry's members, so a manifest repeats what the list says of its version.
    struct Manifest : VersionEntry {
        std::vector<File> dlcList;
        bool allFilesProcessed = true;
        ORVANE_MEMBERS(Manifest, (VersionEntry), dlcList, allFilesProcessed)
    } versionedManifest;
    ORVANE_MEMBERS(ManifestAnswer, (), versionedManifest)
};

std::string BytesOf(const fs::path& path) {
    if (std::optional<std::string> bytes = ReadFile(path)) return std::move(*bytes);
    // A file can go between the listing and the reading.
    throw Refusal{500, "The file cannot be read."};
}

DateTime ChangeDateOf(const fs::path& path) {
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>;
    std::error_code ignored;
    // The file clock may count from another epoch than the Unix one, so the time is converted
    // before it is added to UnixEpoch.
    const auto changed = std::chrono::file_clock::to_sys(fs::last_write_time(path, ignored));
    return DateTime::UnixEpoch() + TimeSpan(std::chrono::duration_cast<Ticks>(changed.time_since_epoch()).count());
}

}  // namespace

Downloads::Downloads(Backend& backend, Players& players, std::string folder)
    : _backend(backend), _folder(std::move(folder)) {
    players.On("GET", "/dlc/versions", std::bind_front(&Downloads::TellVersions, this));
    players.On("GET", "/dlc/versions/{version}", std::bind_front(&Downloads::TellManifest, this));
    backend.On("GET", std::string(k_filesRoute) + "*", std::bind_front(&Downloads::TellFile, this));
}

std::vector<std::string> Downloads::NamesIn(const std::string& subfolder, fs::file_type kind) const {
    // Without this, an empty folder joined with "dlc" would be a path in the working directory.
    if (_folder.empty()) return {};

    std::vector<std::string> names;
    std::error_code ignored;
    // A folder that is missing or cannot be opened gives no entries instead of an exception.
    for (const fs::directory_entry& entry : fs::directory_iterator(_folder / subfolder, ignored)) {
        if (entry.status(ignored).type() == kind) names.push_back(entry.path().filename());
    }
    // The order of a directory's entries is unspecified; sorting keeps the answers stable.
    std::ranges::sort(names);
    return names;
}

std::vector<std::string> Downloads::FolderNamesIn(const std::string& subfolder) const {
    return NamesIn(subfolder, fs::file_type::directory);
}

std::vector<HostedFile> Downloads::FilesIn(const std::string& subfolder, std::string_view extension) const {
    std::string route(k_filesRoute);
    // Each step is encoded by itself so that the slashes between them survive: "dlc/1.0" gives
    // "/files/dlc/1.0/", and "" gives just "/files/".
    for (const std::string& segment : Split(subfolder, '/', EmptyParts::Drop))
        route += EncodeAddressPart(segment) + "/";

    std::vector<HostedFile> files;
    for (const std::string& name : NamesIn(subfolder, fs::file_type::regular)) {
        // Each name ends with the empty default, so that lets all of them through.
        if (!name.ends_with(extension)) continue;
        const std::string bytes = BytesOf(_folder / subfolder / name);
        // The digest and the size come from the same bytes, so they agree even if the file changes
        // meanwhile.
        files.push_back({name, _backend.Http.Address(route + EncodeAddressPart(name)),
                         Core::FileManagement::Cryptography::Md5().Add(bytes).FinishAsText(), std::ssize(bytes)});
    }
    return files;
}

bool Downloads::HasVersion(const std::string& version) const {
    // A listing holds plain names, so a version such as ".." or one with a slash never matches.
    return std::ranges::count(FolderNamesIn("dlc"), version) > 0;
}

/// The folder's own date tells of files that have gone.
DateTime Downloads::LastChangeOf(const std::string& version) const {
    const fs::path folder = _folder / "dlc" / version;
    // Starts from the folder and takes any later file. With files changed on Monday and Wednesday
    // and one removed on Friday, the answer is Friday.
    DateTime latest = ChangeDateOf(folder);
    for (const std::string& name : NamesIn("dlc/" + version, fs::file_type::regular))
        latest = std::max(latest, ChangeDateOf(folder / name));
    return latest;
}

Answer Downloads::TellVersions(const ServedRequest& request) const {
    // Splits before decoding, so an encoded "=" within the version does not count as the
    // separator.
    const auto [filter, value] = SplitOnce(request.Query, '=');
    if (DecodeAddressPart(filter) != "filter[version_name]") throw Refusal{422, "A version must be named."};

    VersionsAnswer answer;
    // An unknown version gives a successful, empty list, whereas TellManifest answers it with 404.
    if (const std::string version = DecodeAddressPart(value); HasVersion(version))
        answer.versionedManifests.push_back({version, version, LastChangeOf(version)});
    return Success("versioned.manifest-list.v1", WireText(answer));
}

Answer Downloads::TellManifest(const ServedRequest& request) const {
    const std::string& version = request.Segments.at("version");
    if (!HasVersion(version)) throw Refusal{404, "There is no such manifest."};

    // From the outside in, the braces are the answer, its manifest and the manifest's base entry.
    ManifestAnswer answer{{{version, version, LastChangeOf(version)}}};
    for (const HostedFile& file : FilesIn("dlc/" + version))
        answer.versionedManifest.dlcList.push_back({file.Name, file.Name, file.Link, file.Md5, file.Size});
    return Success("versioned.manifest.v1", WireText(answer));
}

Answer Downloads::TellFile(const ServedRequest& request) const {
    // Each step is one that a listing has shown, so no address leads out of the folder.
    const std::vector<std::string> segments = Split(request.Path.substr(k_filesRoute.size()), '/');
    fs::path path;
    for (const std::string& segment : segments) {
        const std::string name = DecodeAddressPart(segment);
        // Compares addresses, not texts: in "a/a" only the second is the last step. For
        // "dlc/1.0/a.zip", "dlc" and "1.0" must be folders and "a.zip" a file.
        const auto kind = &segment == &segments.back() ? fs::file_type::regular : fs::file_type::directory;
        if (std::ranges::count(NamesIn(path, kind), name) == 0) throw Refusal{404, "There is no such file."};
        path /= name;
    }

    const bool isHosted =
        segments.size() == 1 ? path.extension() == ".zip" : segments[0] == "dlc" || segments[0] == "events";
    if (!isHosted) throw Refusal{404, "There is no such file."};
    return {.Body = BytesOf(_folder / path), .ContentType = "application/octet-stream"};
}

}  // namespace Veskar::StandIns

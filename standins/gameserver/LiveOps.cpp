/*
 * Tells a game which over-the-air entries and events there are, hands out the content of each
 * entry, and serves versioned blocks of client settings. Asking for the index reads the folder
 * afresh into `_entries`, and requests for an entry's content are answered from that snapshot, so
 * the index has to be asked first. Events are left to LiveEvents, which registers its own routes
 * and lends its links to the index. Client settings come from memory, not from the folder, and do
 * not depend on the index.
 */
#include "standins/gameserver/LiveOps.h"

#include <filesystem>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/ReadFile.h"
#include "engine/base/Text.h"
#include "engine/base/Version.h"
#include "engine/net/Address.h"

namespace Veskar::StandIns {
namespace {

namespace fs = std::filesystem;

// What a file must be for the game to read its entry: one that it cannot read would cost it all the others.

struct VersionCondition {
    int comparisonOperator = 0;
    std::optional<Version> targetVersion;
    ORVANE_MEMBERS(VersionCondition, (), comparisonOperator, targetVersion)

    static void Describe(RulesOf<VersionCondition>& rules) {
        rules.Member(&VersionCondition::comparisonOperator).Required();
    }
};

struct Audience {
    std::optional<VersionCondition> clientVersion;
    std::vector<std::string> userIds;
    std::vector<int> vendorIds;
    ORVANE_MEMBERS(Audience, (), clientVersion, userIds, vendorIds)
};

// The shape that ReadEntry holds a JSON file to. A type must be there, and so must a payload,
// though that one may be null; the conditions may be left out.
struct EntryData {
    std::string type;
    JsonValue payload;
    std::optional<Audience> segmentationConditions;
    ORVANE_MEMBERS(EntryData, (), type, payload, segmentationConditions)

    static void Describe(RulesOf<EntryData>& rules) {
        rules.Member(&EntryData::type).Required();
        rules.Member(&EntryData::payload).RequiredOrNull();
    }
};

struct EntryReference {
    // A window this wide keeps every entry and event open at whatever date a test sets between
    // those years.
    std::string startAt = "2000-01-01T00:00:00Z";
    std::string endAt = "2999-01-01T00:00:00Z";
    std::vector<Link> links;
    ORVANE_MEMBERS(EntryReference, (), startAt, endAt, links)
};

struct EventReference : EntryReference {
    std::string contentAnalyticsId;
    ORVANE_MEMBERS(EventReference, (EntryReference), contentAnalyticsId)
};

// The data of a "zip" entry, where a "json" entry carries its whole file: the archive itself is
// told by link, not put into the answer.
struct ZipData {
    std::string name;
    std::string link;
    std::string md5;
    std::int64_t size = 0;
    ORVANE_MEMBERS(ZipData, (), name, link, md5, size)
};

struct IndexAnswer {
    struct Lists {
        std::vector<EventReference> gameEvents;
        std::vector<EntryReference> ota;
        std::vector<JsonValue> announcements;
        std::vector<JsonValue> shops;
        ORVANE_MEMBERS(Lists, (), gameEvents, ota, announcements, shops)
    } liveOps;
    ORVANE_MEMBERS(IndexAnswer, (), liveOps)
};

struct EntryAnswer {
    struct Analytics {
        std::string otaName;
        std::string iteration = "1";
        std::string packageId = "local";
        std::string segmentId = "all";
        std::string experimentId = "none";
        std::string experimentLabel;
        ORVANE_MEMBERS(Analytics, (), otaName, iteration, packageId, segmentId, experimentId, experimentLabel)
    } analytics;
    JsonValue data;
    std::string type;
    ORVANE_MEMBERS(EntryAnswer, (), analytics, data, type)

    static void Describe(RulesOf<EntryAnswer>& rules) {
        rules.Member(&EntryAnswer::analytics).Named("content-analytics-id");
    }
};

struct SettingsAnswer {
    JsonValue data;
    ORVANE_MEMBERS(SettingsAnswer, (), data)
};

/// Throws an `Error` that says what is wrong.
JsonValue ReadEntry(const fs::path& path) {
    const std::optional<std::string> text = ReadFile(path);
    if (!text) throw Error("It cannot be read.");
    // Read for its checks alone: it throws when a required member is missing, and the result is
    // dropped. The text is then parsed as plain JSON, so that members which EntryData does not
    // know still reach the game.
    FromWire<EntryData>(*text);
    return JsonValue::Parse(*text);
}

}  // namespace

LiveOps::LiveOps(Backend& backend, Players& players, const Downloads& downloads, std::string folder)
    : _backend(backend), _downloads(downloads), _events(backend, players, downloads), _folder(std::move(folder)) {
    players.On("GET", "/contentengine", [this](const ServedRequest&) { return TellIndex(); });
    players.On("GET", "/contentengine/ota/{name}/content", std::bind_front(&LiveOps::TellEntry, this));
    players.On("GET", "/client-settings/{id}", std::bind_front(&LiveOps::TellClientSettings, this));
}

void LiveOps::ReadFolder() {
    // Cleared before anything can return, so a file that was taken away is gone from the next
    // index.
    _entries.clear();
    if (_folder.empty()) return;

    std::error_code failure;
    // With an error code the iterator does not throw when the folder cannot be opened. It equals
    // the end, the loop is skipped, and the failure is logged below.
    for (const fs::directory_entry& file : fs::directory_iterator(_folder, failure)) {
        const fs::path& path = file.path();
        // A file whose kind cannot be found out counts as not regular, and is passed over without
        // a warning.
        if (std::error_code ignored; path.extension() != ".json" || !file.is_regular_file(ignored)) continue;
        try {
            // ReadEntry runs before anything is stored, so a faulty file leaves no half-made
            // entry, and the loop goes on with the next one.
            _entries.emplace(path.filename(), Entry{"json", ReadEntry(path)});
        } catch (const Error& fault) {
            Log::Warning(Format("{0} is no live-ops entry and is left out: {1}", path.string(), fault.what()));
        }
    }
    if (failure) Log::Warning(Format("The live-ops folder {0} cannot be read: {1}", _folder, failure.message()));

    for (const HostedFile& file : _downloads.FilesIn("", ".zip"))
        _entries.emplace(file.Name, Entry{"zip", ToJsonValue(ZipData{file.Name, file.Link, file.Md5, file.Size})});
}

Answer LiveOps::TellIndex() {
    // Refreshes the snapshot that TellEntry reads; a file added later is a 404 there until the
    // index is asked again.
    ReadFolder();
    IndexAnswer index;
    for (const auto& [name, data] : _entries) {
        const std::string path = "/contentengine/ota/" + EncodeAddressPart(name);
        index.liveOps.ota.push_back(
            {.links = {_backend.LinkTo("self", path), _backend.LinkTo("content", path + "/content")}});
    }
    // The inner braces fill the EntryReference part, and the folder's name becomes
    // contentAnalyticsId, the same name that the event's content gives as its eventName.
    for (const auto& [name, links] : _events.Links()) index.liveOps.gameEvents.push_back({{.links = links}, name});
    return Success("content.v3", WireText(index));
}

Answer LiveOps::TellEntry(const ServedRequest& request) const {
    const auto entry = _entries.find(request.Segments.at("name"));
    if (entry == _entries.end()) throw Refusal{404, "There is no such entry."};
    // The entry is found by its full file name but reports the stem: "offer.json" is told as
    // "offer". An "offer.zip" beside it would be another entry with the same otaName.
    return Success(
        "ota.ota.v2",
        ToJson(EntryAnswer{{.otaName = fs::path(entry->first).stem()}, entry->second.Data, entry->second.Type}));
}

Answer LiveOps::TellClientSettings(const ServedRequest& request) const {
    const auto found = _clientSettings.find(request.Segments.at("id"));
    if (found == _clientSettings.end()) throw Refusal{404, "There are no such settings."};
    const std::vector<JsonValue>& versions = found->second;

    const auto [name, number] = SplitOnce(request.Query, '=');
    // Without a leading "version" key the count of versions is used, which is the number of the
    // newest. With three versions stored, an empty query gives 3, and so versions[2].
    const std::optional<std::int64_t> version = name == "version" ? ParseLong(number) : std::ssize(versions);
    if (!version) throw Refusal{422, "A version is a number."};
    // Versions count from 1 and the vector from 0, so this check must come before the index below:
    // of three versions, 0 and 4 are refused. The list itself is not empty, since an id comes into
    // being with its first version.
    if (*version < 1 || *version > std::ssize(versions)) throw Refusal{404, "There is no such version."};
    return Success("settings.setting.v1", ToJson(SettingsAnswer{versions[*version - 1]}));
}

}  // namespace Veskar::StandIns

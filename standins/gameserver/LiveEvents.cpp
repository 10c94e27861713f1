/*
 * Serves live events out of folders: each folder under "events" is one event, and the files in it
 * are its assets. The constructor registers the routes through Players, so a token is checked
 * before either of them runs. Links() gives the index the addresses that lead back to these
 * routes. Nothing is cached here, as each call asks Downloads again.
 */
#include "standins/gameserver/LiveEvents.h"

#include "engine/net/Address.h"

namespace Veskar::StandIns {
namespace {

// TellContent fills in the event's name and the assets; the rest goes out with the values set
// here.
struct EventAnswer {
    struct Analytics {
        std::string eventName;
        int iteration = 1;
        std::string packageInstanceUuid = "local";
        std::string packageId = "local";
        std::string segmentId = "all";
        std::string experimentId = "none";
        std::string experimentLabel;
        ORVANE_MEMBERS(Analytics, (), eventName, iteration, packageInstanceUuid, packageId, segmentId, experimentId,
                       experimentLabel)
    };

    struct Asset {
        std::string rel;
        std::string href;
        std::string type;
        ORVANE_MEMBERS(Asset, (), rel, href, type)
    };

    Analytics analytics;
    std::vector<Asset> assets;
    JsonValue content = JsonValue::Parse(R"({"component-views": [], "components": {}})");
    std::vector<JsonValue> localeText;
    std::vector<Link> links;
    ORVANE_MEMBERS(EventAnswer, (), analytics, assets, content, localeText, links)

    static void Describe(RulesOf<EventAnswer>& rules) {
        rules.Member(&EventAnswer::analytics).Named("content-analytics-id");
        rules.Member(&EventAnswer::localeText).Named("locale-text");
    }
};

}  // namespace

LiveEvents::LiveEvents(Backend& backend, Players& players, const Downloads& downloads)
    : _backend(backend), _downloads(downloads) {
    // The bound route holds `this`, so this object must neither move nor end while the backend can
    // still call it.
    players.On("GET", "/contentengine/events/{name}/content", std::bind_front(&LiveEvents::TellContent, this));
    players.On("GET", "/contentengine/events/{name}/player-data",
               [](const ServedRequest&) { return Success("events.instances.player-data.v2", R"({"links":[]})"); });
}

std::map<std::string, std::vector<Link>> LiveEvents::Links() const {
    std::map<std::string, std::vector<Link>> links;
    for (const std::string& name : _downloads.FolderNamesIn("events")) {
        // Encoded for the address, but plain as the map's key, since TellContent looks up the
        // request's segment among the keys.
        const std::string path = "/contentengine/events/" + EncodeAddressPart(name);
        links[name] = {_backend.LinkTo("self", path), _backend.LinkTo("content", path + "/content"),
                       _backend.LinkTo("player-data", path + "/player-data")};
    }
    return links;
}

Answer LiveEvents::TellContent(const ServedRequest& request) const {
    const std::string& name = request.Segments.at("name");
    // The name becomes part of a folder path below, so it must first match a folder that Downloads
    // lists.
    if (!Links().contains(name)) throw Refusal{404, "There is no such event."};

    EventAnswer answer{{.eventName = name}};
    // The type hangs on the ending alone, in lower case: "map.zip" is a "zip", "map.json" a
    // "file".
    for (const HostedFile& file : _downloads.FilesIn("events/" + name))
        answer.assets.push_back({file.Name, file.Link, file.Name.ends_with(".zip") ? "zip" : "file"});
    return Success("events.content-analytics-id.v2", ToJson(answer));
}

}  // namespace Veskar::StandIns

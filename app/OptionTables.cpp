#include "app/OptionTables.h"

#include <filesystem>
#include <fstream>

#include "engine/base/Format.h"
#include "engine/base/ReadFile.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/net/Address.h"
#include "services/files/PassPhrase.h"

namespace Veskar::App {
namespace {

using Core::FileManagement::PassPhrase;
using Value = const std::string&;

constexpr std::int64_t k_largestSide = 8192;
constexpr std::int64_t k_largestZoneMinutes = 14 * 60;
constexpr std::int64_t k_largestWhole = std::numeric_limits<std::int64_t>::max();
constexpr std::int64_t k_longestSeconds = 1'000'000'000;

double Seconds(Value text, double least, double most = k_longestSeconds) {
    const std::optional<double> seconds = ParseDouble(text);
    if (!seconds || !(*seconds >= least && *seconds <= most))
        throw BadValue{Format("seconds from {0} to {1}", least, most)};
    return *seconds;
}

std::int64_t Whole(std::string_view text, std::int64_t least, std::int64_t most) {
    const std::optional<std::int64_t> number = ParseLong(text);
    if (!number || *number < least || *number > most)
        throw BadValue{Format("a whole number from {0} to {1}", least, most)};
    return *number;
}

template <class T>
T Choice(Value text, std::initializer_list<std::pair<const char*, T>> choices) {
    std::string names;
    for (const auto& [name, choice] : choices) {
        if (text == name) return choice;
        names += (names.empty() ? "one of " : ", ") + std::string(name);
    }
    throw BadValue{names};
}

void SetSize(Options& options, Value text) {
    const auto side = [](std::string_view digits) {
        const int pixels = ParseInt(digits).value_or(0);
        if (pixels < 1 || pixels > k_largestSide)
            throw BadValue{Format("a size such as 720x1280, with sides up to {0}", k_largestSide)};
        return pixels;
    };
    const auto [width, height] = SplitOnce(text, 'x');
    options.Size = Vector2Int{side(width), side(height)};
}

void ReadScript(Options& options, Value path) {
    const std::optional<std::string> text = ReadFile(path);
    if (!text) throw BadValue{"a file that can be read"};
    try {
        options.Script = Scripting::Script::Parse(*text);
    } catch (const Error& fault) {
        throw OptionError(Format("{0}, {1}", path, fault.what()));
    }
}

/// From a file, since everybody on the machine can see a command line.
void ReadPassPhrase(Options& options, Value path) {
    std::ifstream file(path);
    std::getline(file, options.PassPhrase);
    if (options.PassPhrase.ends_with('\r')) options.PassPhrase.pop_back();
    if (!PassPhrase::IsWellFormed(options.PassPhrase))
        throw BadValue{Format("a file whose first line is {0} printable ASCII characters", PassPhrase::Length)};
}

void SetDomain(Options& options, Value domain) {
    const std::optional<WebAddress> address = WebAddress::Parse("https://api." + domain);
    if (!address || domain.find_first_of("/?#@") != domain.npos) throw BadValue{"a domain such as example.com"};
    options.ServerDomain = domain;
}

void SetServer(Options& options, Value kind) {
    options.Server.IsWanted = Choice<bool>(kind, {{"local", true}, {"none", false}});
}

void SetLiveOps(Options& options, Value path) {
    if (std::error_code ignored; !std::filesystem::is_directory(path, ignored)) throw BadValue{"a folder"};
    options.Server.LiveOpsFolder = path;
}

void SetDate(Options& options, Value text) {
    const std::optional<DateTime> date = DateTime::Parse(text);
    if (!date) throw BadValue{"a date such as 2025-06-02T12:00:00Z"};
    options.Time.Date = date->Kind() == DateTimeKind::Local ? date->ToUtc() : date->WithKind(DateTimeKind::Utc);
}

void SetZone(Options& options, Value minutes) {
    options.ZoneOffset = TimeSpan::FromMinutes(Whole(minutes, -k_largestZoneMinutes, k_largestZoneMinutes));
}

void SetLanguages(Options& options, Value tags) {
    options.StandIns.Languages = Split(tags, ',');
    for (const std::string& tag : options.StandIns.Languages) {
        if (!Locale::Parse(tag)) throw BadValue{"a language tag such as pt-BR"};
    }
}

void SetReachability(Options& options, Value name) {
    using enum Reachability;
    options.Net.ForcedReachability =
        Choice<Reachability>(name, {{"none", None}, {"carrier", Carrier}, {"local", Local}});
}

void AddHost(Options& options, Value text) {
    if (!IsDevelopmentBuild) throw OptionError("--set host: only development builds have a table of hosts");
    const auto [name, place] = SplitOnce(text, '=');
    const std::optional<WebAddress> from = WebAddress::Parse("http://" + std::string(name));
    const std::optional<WebAddress> to = WebAddress::Parse("http://" + std::string(place));
    if (!from || from->Host != ToLower(name) || !to || !place.ends_with(":" + std::to_string(to->Port)))
        throw BadValue{"a route such as api.example.com=127.0.0.1:8080"};
    options.Net.Hosts[from->Host] = {to->Host, to->Port};
}

void SetDebugMenu(Options& options, Value name) {
    options.HasDebugMenu = Choice<bool>(name, {{"on", true}, {"off", false}});
    if (options.HasDebugMenu && !IsDevelopmentBuild)
        throw OptionError("--set debugmenu: only development builds have one");
}

void SetUptime(Options& options, Value text) {
    std::optional<std::int64_t> atStart;
    if (text != "none") atStart = Whole(text, 0, k_longestSeconds);
    options.StandIns.UptimeSeconds = [atStart]() -> std::optional<std::int64_t> {
        if (!atStart) return std::nullopt;
        return *atStart + static_cast<std::int64_t>(Clock::RunningTime());
    };
}

void SetInstallMode(Options& options, Value name) {
    using enum InstallMode;
    options.StandIns.Install = Choice<InstallMode>(
        name, {{"store", Store}, {"developer", DeveloperBuild}, {"adhoc", AdHoc}, {"unknown", Unknown}});
}

void SetVibration(Options& options, Value name) {
    std::tie(options.StandIns.VibrationSupported, options.StandIns.VibrationEnabled) = Choice<std::pair<bool, bool>>(
        name, {{"on", {true, true}}, {"off", {true, false}}, {"unsupported", {false, false}}});
}

void SetTracking(Options& options, Value name) {
    using enum TrackingPermission;
    options.StandIns.Tracking = Choice<TrackingPermission>(
        name, {{"none", NotAvailable}, {"undecided", NotDetermined}, {"denied", Denied}, {"granted", Granted}});
}

const OptionRow k_options[] = {
    {"--headless", "", "no window, and a virtual clock that runs as fast as it can",
     [](Options& options, Value) { options.IsHeadless = true; }},
    {"--scene", "NAME", "the first scene", [](Options& options, Value name) { options.Scene = name; }},
    {"--seed", "N", "of all chance; else 1 headless, and a new one in a window",
     [](Options& options, Value text) { options.Seed = Whole(text, 0, k_largestWhole); }},
    {"--seconds", "S", "quit after S unscaled seconds",
     [](Options& options, Value text) { options.Seconds = Seconds(text, 0); }},
    {"--size", "720x1280", "of the screen, in pixels; else this one, or in a window what fits the desktop", SetSize},
    {"--data", "DIR", "where saves go; else ~/.local/share/mirel, headless a folder that goes with the run",
     [](Options& options, Value path) { options.StandIns.DataFolder = path; }},
    {"--input", "FILE", "a script that plays in place of a person; see below", ReadScript},
    {"--pictures", "DIR", "leave PNGs of the screen there",
     [](Options& options, Value path) { options.PicturesFolder = path; }},
    {"--every", "S", "unscaled seconds between two pictures; else 5, or the whole of a shorter run",
     [](Options& options, Value text) { options.SecondsBetweenPictures = Seconds(text, 0.01); }},
    {"--report", "FILE", "write the figures of the run as JSON at its end",
     [](Options& options, Value path) { options.ReportFile = path; }},
    {"--help", "", "show this; also -h", [](Options& options, Value) { options.WantsHelp = true; }},
};

const OptionRow k_settings[] = {
    {"arena", "PATH", "below assets, such as Data/Arena/Marsh: straight in, for nothing; else the menu",
     [](Options& options, Value path) { options.Arena = path; }},
    {"date", "ISO8601", "at the start; UTC unless it names an offset", SetDate},
    {"timezone", "MINUTES", "ahead of UTC; else 0 headless, and the system's in a window", SetZone},
    {"frame", "SECONDS", "the length of a headless frame; else 1/60",
     [](Options& options, Value text) { options.Time.FrameLength = Seconds(text, 0.0001, 3600); }},
    {"language", "TAG", "such as pt-BR; several with commas, the favourite first", SetLanguages},
    {"reachability", "KIND", "none, carrier or local", SetReachability},
    {"debugmenu", "on", "the testers' tools; S gives a level, letters do not steer; else off", SetDebugMenu},
    {"host", "NAME=ADDRESS:PORT", "leads a host elsewhere; may be repeated. Headless, no other host exists", AddHost},
    {"domain", "DOMAIN", "of the game server, which is asked at api.DOMAIN; else the build's", SetDomain},
    {"server", "KIND", "local, which stands in for a domain that ends in .example, or none", SetServer},
    {"serverdata", "DIR", "of the local server, which several games may share; else below the data folder",
     [](Options& options, Value path) { options.Server.DataFolder = path; }},
    {"liveops", "DIR", "each JSON file there is an over-the-air entry; config/ holds the cloud's configuration",
     SetLiveOps},
    {"gamecode", "CODE", "by which the server knows the game; else the build's",
     [](Options& options, Value code) { options.GameCode = code; }},
    {"passphrase", "FILE", "holds that of encrypted saves; else a random one is kept beside them", ReadPassPhrase},
    {"uptime", "SECONDS", "since the device was switched on, or none", SetUptime},
    {"store", "NAME", "of the store that installed the game",
     [](Options& options, Value name) { options.StandIns.StoreName = name; }},
    {"install", "MODE", "store, developer, adhoc or unknown", SetInstallMode},
    {"systemlevel", "N", "the API level of the phone's system",
     [](Options& options, Value text) { options.StandIns.SystemLevel = static_cast<int>(Whole(text, 0, 10'000)); }},
    {"storepage", "LINK", "opened as the game's page in the store; else that is only logged",
     [](Options& options, Value link) { options.StandIns.StorePage = link; }},
    {"vibration", "STATE", "on, off or unsupported", SetVibration},
    {"advertfailure", "CODE", "every advert fails to show, with this code of the network, such as 520",
     [](Options& options, Value text) { options.AdvertFailureCode = static_cast<int>(Whole(text, 0, 100'000)); }},
    {"advertisingid", "ID", "else there is none",
     [](Options& options, Value id) { options.StandIns.AdvertisingId = id; }},
    {"tracking", "STATE", "the permission: none, undecided, denied or granted", SetTracking},
};

}  // namespace

std::span<const OptionRow> OptionRows() {
    return k_options;
}

std::span<const OptionRow> SettingRows() {
    return k_settings;
}

}  // namespace Veskar::App

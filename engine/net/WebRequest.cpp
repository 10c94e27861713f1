/*
 * Sends a request from the main thread and follows it through its redirects. `Send` checks it, and
 * `Follow` then loops: it plans the connection, lets `Exchange` run one transfer and prepares the
 * request for the next address. `Exchange` puts a temporary file around `Perform` if one is
 * needed, and `Perform` hands the transfer to the transfer thread and waits without blocking. Only
 * with an embedded server under a virtual clock does `StartInStep` hold the main thread, serving
 * the answer itself.
 */
#include "engine/net/WebRequest.h"

#include <algorithm>
#include <cctype>
#include <chrono>
#include <filesystem>
#include <set>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/base/Global.h"
#include "engine/base/MainThread.h"
#include "engine/net/Address.h"
#include "engine/net/TransferThread.h"

namespace Orvane {
namespace {

using RealClock = std::chrono::steady_clock;

constexpr int k_maxRedirects = 10;
constexpr std::chrono::microseconds k_napWhileServing{50};

// A space, colon or line break would end the method or name early, so none of them passes.
// `isalnum` is undefined for most negative values, hence `unsigned char`.
bool IsToken(std::string_view text) {
    return !text.empty() && std::ranges::all_of(text, [](unsigned char sign) {
        return std::isalnum(sign) || std::string_view("!#$%&'*+-.^_`|~").find(sign) != std::string_view::npos;
    });
}

WebAddress Check(const WebRequest& request) {
    const std::optional<WebAddress> address = WebAddress::Parse(request.Address);
    if (!address || address->IsWebSocket()) throw ArgumentError("Address", "Not an http or https address.");
    if (!IsToken(request.Method)) throw ArgumentError("Method", "Not an HTTP method.");
    if (request.TimeoutSeconds < 0) throw ArgumentOutOfRangeError("TimeoutSeconds");
    for (const auto& [name, value] : request.Headers) {
        if (!IsToken(name)) throw ArgumentError("Headers", "Not a header's name.");
        if (std::ranges::any_of(value, [](unsigned char sign) { return sign < ' ' && sign != '\t'; }))
            throw ArgumentError("Headers", "The value of " + name + " holds a control character.");
    }
    return *address;
}

WebResponse Failure(WebOutcome outcome, std::string text, bool wasNeverSent = false) {
    return {.Outcome = outcome, .ErrorText = std::move(text), .WasNeverSent = wasNeverSent};
}

/// A download under its temporary name, which is gone with this object.
class PartialFile {
public:
    // Takes the lowest free number: with 0 and 2 in use, "map" is loaded as "map.1.part".
    explicit PartialFile(const std::string& destination) : _destination(destination) {
        while (!_taken->insert(_number).second) ++_number;
        _path = destination + "." + std::to_string(_number) + ".part";
    }
    PartialFile(const PartialFile&) = delete;
    ~PartialFile() {
        std::remove(_path.c_str());
        _taken->erase(_number);
    }

    FileHandle Open() const {
        std::error_code ignored;
        std::filesystem::create_directories(std::filesystem::path(_path).parent_path(), ignored);
        return FileHandle(std::fopen(_path.c_str(), "wbe"));
    }

    // Both names lie in one folder, so the rename replaces an older file in one step.
    bool Keep() const { return std::rename(_path.c_str(), _destination.c_str()) == 0; }

private:
    /// Downloads under way differ in their numbers. These are used again, so what a crash leaves does not pile up.
    struct Numbers {
        std::shared_ptr<std::set<int>> Taken = std::make_shared<std::set<int>>();
    };

    std::shared_ptr<std::set<int>> _taken = Global<Numbers>().Taken;
    int _number = 0;
    std::string _destination;
    std::string _path;
};

/// Does the whole exchange at the start of the next frame, so that neither what the server sees nor what the game
/// hears hangs on how threads happen to run. An answer that is held back ends like any other server's.
void StartInStep(std::shared_ptr<Transfer> transfer, Ref<IEmbeddedServer> server) {
    MainThread::Post([transfer = std::move(transfer), server, askedAt = RealClock::now()] {
        if (transfer->IsAborted) return;
        // The wait for the frame is added to the deadline, so that a slow frame does not use up
        // the time-out.
        if (transfer->EndsBy) *transfer->EndsBy += RealClock::now() - askedAt;
        Global<TransferThread>().Start(transfer);
        while (!transfer->IsFinished) {
            // The server is served from this loop, so without the call the transfer could wait for
            // an answer that does not come. When it is held back, the posted `WhenDone` tells the
            // end later.
            if (server && server->ServeArrived() == IEmbeddedServer::Pace::HeldBack) return;
            std::this_thread::sleep_for(k_napWhileServing);
        }
        // Called directly to end the wait in this frame; the copy that `Finish` posted comes later
        // and does nothing once the waiter is gone.
        transfer->WhenDone();
    });
}

/// Lets the transfer thread do one exchange, and waits for its end or for the abort.
Task<WebResponse> Perform(std::shared_ptr<Transfer> transfer, CancellationToken abort) {
    struct Waiter : Referable {
        TaskSource<> Ended;
    } waiter;
    const MainThread::OpenConnection connection;

    // Set before the start, as the thread reads it. It holds a reference that can be tested,
    // because after an abort the call may come when the waiter is gone.
    transfer->WhenDone = [ref = Ref<Waiter>(&waiter)] {
        if (ref) ref->Ended.Succeed();
    };
    if (const Ref<IEmbeddedServer> server = Network::EmbeddedServerOf(transfer->Address);
        server && Clock::IsVirtual()) {
        StartInStep(transfer, server);
    } else {
        Global<TransferThread>().Start(transfer);
    }
    abort.WhenCancelled(&waiter, [&waiter] { waiter.Ended.Succeed(); });
    co_await waiter.Ended.GetTask();

    // After an abort the thread may still be writing to the response, so it is not touched.
    if (!abort.IsCancelled()) co_return std::move(transfer->Response);
    Global<TransferThread>().Abort(*transfer);
    co_return Failure(WebOutcome::ConnectionError, "The request was aborted.");
}

/// Where a redirect leads; none for a place that must not be followed.
std::optional<WebAddress> RedirectTarget(const WebAddress& from, const std::string& location) {
    std::string text = location;
    if (location.starts_with("//")) {
        text = from.Scheme + ":" + location;
    } else if (location.starts_with('/')) {
        text = from.Scheme + "://" + from.Authority() + location;
    } else if (location.starts_with('?')) {
        text = from.WithoutQuery() + location;
    } else if (location.find(':') >= location.find_first_of("/?")) {
        // No colon before the first slash or question mark means a relative path: "c?t=1:2" has
        // its colon at 5 and the question mark at 1. From "/a/b" it leads to "/a/c?t=1:2".
        text = from.WithoutQuery();
        text = text.substr(0, text.rfind('/') + 1) + location;
    }
    std::optional<WebAddress> to = WebAddress::Parse(text);
    if (!to || to->IsWebSocket() || (from.IsSecure() && !to->IsSecure())) return std::nullopt;
    return to;
}

bool IsRedirect(const WebResponse& response) {
    const int status = response.Status;
    // Other statuses, such as 304, and a redirect without a location go to the caller as they are.
    return ((status >= 301 && status <= 303) || status == 307 || status == 308) && response.Headers.Find("Location");
}

// 303 turns all but HEAD into GET, 301 and 302 only POST; 307 and 308 repeat method and body. The
// changes stay for later hops, so credentials once removed do not return even if a redirect leads
// back.
void AdaptToRedirect(WebRequest& request, int status, bool isSameHost) {
    if ((status == 303 && request.Method != "HEAD") || (status <= 302 && request.Method == "POST")) {
        request.Method = "GET";
        request.Body.clear();
        request.Headers.Remove("Content-Type");
        request.Headers.Remove("Content-Length");
    }
    if (isSameHost) return;
    for (const char* name : {"Authorization", "Cookie", "Host"}) request.Headers.Remove(name);
}

/// One exchange, whose body goes into the request's file if it names one.
Task<WebResponse> Exchange(std::shared_ptr<Transfer> transfer, CancellationToken abort) {
    const std::string destination = transfer->Request.ToFile;
    if (destination.empty()) co_return co_await Perform(transfer, abort);

    // Lives across the wait, so its destructor removes the partial file after a failure or an
    // abort too.
    const PartialFile part(destination);
    transfer->File = part.Open();
    if (!transfer->File) co_return Failure(WebOutcome::DataError, "The file could not be made.");

    WebResponse response = co_await Perform(transfer, abort);
    // A redirect counts as `Success` too, but its body is not in the file.
    if (response.Outcome == WebOutcome::Success && response.Status < 300 && !part.Keep())
        co_return Failure(WebOutcome::DataError, "The file could not be written.");
    co_return response;
}

/// Redirects are followed here and not by the library, so that each of them passes the table of hosts.
Task<WebResponse> Follow(WebRequest request, WebAddress address, CancellationToken abort) {
    std::optional<RealClock::time_point> deadline;
    if (request.TimeoutSeconds > 0) deadline = RealClock::now() + std::chrono::seconds(request.TimeoutSeconds);

    // Lets 11 exchanges through: the first and 10 redirects. A redirect from the last one ends in
    // the error below.
    for (int redirects = 0; redirects <= k_maxRedirects; ++redirects) {
        const std::optional<ConnectionPlan> plan = Network::PlanConnection(address);
        const bool hasArrived = redirects > 0;
        if (!plan)
            co_return Failure(WebOutcome::ConnectionError, "Cannot reach the host " + address.Host + ".", !hasArrived);
        if (abort.IsCancelled()) co_return Failure(WebOutcome::ConnectionError, "The request was aborted.");

        const auto transfer = std::make_shared<Transfer>(request, address, *plan, deadline);
        WebResponse response = co_await Exchange(transfer, abort);
        response.WasNeverSent &= !hasArrived;
        if (!IsRedirect(response)) co_return response;

        const std::optional<WebAddress> next = RedirectTarget(address, *response.Headers.Find("Location"));
        if (!next) co_return Failure(WebOutcome::ConnectionError, "A redirect led to an address that is not safe.");
        // Must come before `address` moves on, as it compares the old authority with the new.
        AdaptToRedirect(request, response.Status, next->Authority() == address.Authority());
        address = *next;
    }
    co_return Failure(WebOutcome::ConnectionError, "Too many redirects.");
}

}  // namespace

float WebProgress::Fraction() const {
    // Read once, so that the total tested is the one divided by. It can be the compressed length
    // while `Bytes` counts unpacked bytes, so 150 of 100 gives 1.
    const std::int64_t total = TotalBytes;
    return total > 0 ? std::min(1.f, static_cast<float>(Bytes) / static_cast<float>(total)) : 0;
}

std::string_view NameOf(WebOutcome outcome) {
    switch (outcome) {
        case WebOutcome::Success: return "Success";
        case WebOutcome::ProtocolError: return "ProtocolError";
        case WebOutcome::DataError: return "DataError";
        default: return "ConnectionError";
    }
}

Task<WebResponse> Web::Send(WebRequest request, CancellationToken abort) {
    // `Send` is no coroutine, so what `Check` throws reaches the caller directly and not through
    // the task.
    WebAddress address = Check(request);
    if (request.MaxBytes <= 0)
        request.MaxBytes = request.ToFile.empty() ? WebRequest::MaxBodyBytes : WebRequest::MaxFileBytes;
    return Follow(std::move(request), std::move(address), std::move(abort));
}

}  // namespace Orvane

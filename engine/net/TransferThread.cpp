/*
 * Moves web requests on one thread with a libcurl multi handle and reports back to the main
 * thread. `Start` leaves a transfer in `_arrived` under the mutex and wakes the loop in `Run`,
 * which wraps it in a `CurlTransfer`. While libcurl works, its callbacks fill the response or the
 * file; when it reports an end, `Finish` settles the outcome, sets `IsFinished` and posts
 * `WhenDone`. A transfer dropped for an abort before that gets no such call. The response belongs
 * to this thread until `IsFinished` is set.
 */
#include "engine/net/TransferThread.h"

#include <algorithm>
#include <csignal>
#include <list>

#include <curl/curl.h>
#include <unistd.h>

#include "engine/base/MainThread.h"
#include "engine/base/Text.h"
#include "engine/net/Address.h"
#include "engine/net/Inflater.h"

namespace Orvane {
namespace {

constexpr size_t k_maxHeaderBytes = 128 * 1024;
constexpr int k_idleMilliseconds = 1000;
/// Even without a time-out, a connection on which nothing has moved for this long is dead.
constexpr long k_stalledSeconds = 300;
constexpr const char* k_undecodable = "The answer could not be decoded.";
constexpr const char* k_unwritable = "The file could not be written.";

/// After this, a power cut cannot leave a part of the file under its lasting name.
bool FlushAndClose(FileHandle file) {
    // `release` is reached only when both earlier steps succeeded; after a failure the handle
    // still owns the file and closes it on return.
    return std::fflush(file.get()) == 0 && fsync(fileno(file.get())) == 0 && std::fclose(file.release()) == 0;
}

/// A transfer as libcurl sees it.
class CurlTransfer {
public:
    // libcurl keeps `this` as the private pointer and as the data of both callbacks, so the object
    // must not move: hence no copying, and a list in `Run`. The handle joins the multi handle
    // last, with its options complete.
    CurlTransfer(CURLM* multi, std::shared_ptr<Transfer> transfer) : _multi(multi), _transfer(std::move(transfer)) {
        SetDestination();
        SetMessage();
        SetLimits();
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_HEADERDATA, this);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_HEADERFUNCTION, &Deliver<&CurlTransfer::TakeHeaderLine>);
        Set(CURLOPT_WRITEFUNCTION, &Deliver<&CurlTransfer::TakeBody>);
        curl_multi_add_handle(_multi, _easy);
    }

    CurlTransfer(const CurlTransfer&) = delete;

    ~CurlTransfer() {
        // The handle leaves the multi handle before it is freed, and the lists go last because
        // libcurl uses them without copying.
        curl_multi_remove_handle(_multi, _easy);
        curl_easy_cleanup(_easy);
        curl_slist_free_all(_headers);
        curl_slist_free_all(_detour);
    }

    bool IsOver() const { return _transfer->IsFinished || _transfer->IsAborted; }

    void Finish(CURLcode result) {
        const bool hasEnded = result == CURLE_OK;
        // A connection can end properly although the compressed data inside it stops short, which
        // only the inflater knows.
        if (result == CURLE_BAD_CONTENT_ENCODING || (hasEnded && _inflater && !_inflater->IsWhole()))
            Refuse(k_undecodable);
        // The file is closed before `IsFinished` is set, since the main thread renames it after
        // that.
        if (hasEnded && GoesToFile() && !FlushAndClose(std::move(_transfer->File))) Refuse(k_unwritable);
        _transfer->File.reset();

        WebResponse& response = _transfer->Response;
        // A callback that refuses makes libcurl report a mere write error, so the refusal is
        // looked at first. Both kinds of failure replace the whole response, which leaves no
        // partial headers or body.
        if (_refusal) {
            response = {.Outcome = WebOutcome::DataError, .ErrorText = _refusal};
        } else if (result != CURLE_OK) {
            response = {.Outcome = WebOutcome::ConnectionError,
                        .ErrorText = curl_easy_strerror(result),
                        .WasNeverSent = Ask<long>(CURLINFO_REQUEST_SIZE) == 0};
        } else {
            response.Status = Status();
            response.Outcome = response.Status < 400 ? WebOutcome::Success : WebOutcome::ProtocolError;
            if (response.Status >= 400) response.ErrorText = "HTTP status " + std::to_string(response.Status);
        }
        // Must follow the last write to the response: a main thread waiting in step reads it as
        // soon as it sees the flag.
        _transfer->IsFinished = true;
        MainThread::Post(_transfer->WhenDone);
    }

private:
    template <class Value>
    void Set(CURLoption option, Value value) {
        curl_easy_setopt(_easy, option, value);
    }

    void SetDestination() {
        const ConnectionPlan& plan = _transfer->Plan;
        const WebAddress& address = _transfer->Address;
        const std::string scheme = plan.UsesTls ? "https://" : "http://";
        Set(CURLOPT_URL, (scheme + address.UserInfo + address.Authority() + address.Path + address.Query).c_str());
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_SUPPRESS_CONNECT_HEADERS, 1L);
        if (!plan.IsFromTable) return;

        // The two empty fields in front match every host and port: address A with port 8080 gives
        // "::A:8080". Only the connection is diverted; the URL keeps its host, and so do the Host
        // header and the check of the certificate's name.
        const std::string host = plan.Address.find(':') == std::string::npos ? plan.Address : "[" + plan.Address + "]";
        _detour = curl_slist_append(nullptr, ("::" + host + ":" + std::to_string(plan.Port)).c_str());
        Set(CURLOPT_CONNECT_TO, _detour);
        Set(CURLOPT_PROXY, "");
        if (plan.TrustedCertificates.empty()) return;
        curl_blob trusted{const_cast<char*>(plan.TrustedCertificates.data()), plan.TrustedCertificates.size(),
                          CURL_BLOB_COPY};
        Set(CURLOPT_CAINFO_BLOB, &trusted);
    }

    void SetMessage() {
        const WebRequest& request = _transfer->Request;
        const std::string& method = request.Method;
        if (method == "HEAD") {
            Set(CURLOPT_NOBODY, 1L);
        } else if (!request.Body.empty() || method == "POST" || method == "PUT" || method == "PATCH") {
            // The size is given because the body may hold zero bytes, and an empty POST still
            // needs a length of 0. The body is not copied: libcurl reads it from the request,
            // which `_transfer` keeps alive.
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.Body.size()));
            Set(CURLOPT_POSTFIELDS, request.Body.data());
        }
        Set(CURLOPT_CUSTOMREQUEST, method.c_str());
        Set(CURLOPT_ACCEPT_ENCODING, "gzip, deflate");
        // libcurl hands the body over still compressed, and `TakeBody` inflates it, so the size
        // limits count unpacked bytes.
        Set(CURLOPT_HTTP_CONTENT_DECODING, 0L);

        // When a kept connection turns out dead, libcurl sends again, although the server may have acted.
        if (method != "GET" && method != "HEAD") Set(CURLOPT_FRESH_CONNECT, 1L);

        // To libcurl "Name;" is an empty header, and "Name:" takes away one that it would add itself.
        for (const auto& [name, value] : request.Headers) AddHeader(value.empty() ? name + ";" : name + ": " + value);
        for (const std::string name : {"Accept", "Content-Type", "Expect"}) {
            if (!request.Headers.Find(name)) AddHeader(name + ":");
        }
        Set(CURLOPT_HTTPHEADER, _headers);
    }

    void AddHeader(const std::string& line) { _headers = curl_slist_append(_headers, line.c_str()); }

    void SetLimits() {
        Set(CURLOPT_NOSIGNAL, 1L);
        // Else a transfer that ends during a hanging look-up waits for it, and so do all others and the game's quit.
        Set(CURLOPT_QUICK_EXIT, 1L);
        Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        Set(CURLOPT_LOW_SPEED_TIME, k_stalledSeconds);
        if (!_transfer->EndsBy) return;
        // Measured anew for each transfer, so redirects share one deadline. To libcurl 0 means no
        // limit, so a deadline 20 ms past becomes 1.
        const auto left = *_transfer->EndsBy - std::chrono::steady_clock::now();
        Set(CURLOPT_TIMEOUT_MS, std::clamp<long>(left / std::chrono::milliseconds(1), 1, INT_MAX));
    }

    // Makes a C callback out of a member function. `CURL_WRITEFUNC_ERROR` ends the transfer; the
    // unnamed size is 1 by libcurl's rule.
    template <bool (CurlTransfer::*Take)(std::string_view)>
    static size_t Deliver(char* bytes, size_t, size_t count, void* self) {
        return (static_cast<CurlTransfer*>(self)->*Take)({bytes, count}) ? count : CURL_WRITEFUNC_ERROR;
    }

    bool TakeHeaderLine(std::string_view line) {
        _headerBytes += line.size();
        if (_headerBytes > k_maxHeaderBytes) return Refuse("The answer's headers are too large.");

        WebHeaders& headers = _transfer->Response.Headers;
        if (line.starts_with("HTTP/")) {
            headers = {};  // those of an interim answer
        } else if (const size_t colon = line.find(':'); colon != std::string_view::npos) {
            headers.Append(Trim(line.substr(0, colon)), Trim(line.substr(colon + 1)));
        }
        return true;
    }

    bool TakeBody(std::string_view bytes) {
        if (bytes.empty()) return true;
        // The headers are complete when the first body bytes come, so the encoding can be looked
        // up here. One inflater then serves all later pieces.
        if (!_inflater) {
            const std::string encoding = _transfer->Response.Headers.Find("Content-Encoding").value_or("");
            if (encoding.empty() || EqualsIgnoringCase(encoding, "identity")) return TakePlainBody(bytes);
            if (!Inflater::Knows(encoding)) return Refuse(k_undecodable);
            _inflater.emplace();
        }
        // When the failure came from `TakePlainBody`, its reason was set first and stays.
        return _inflater->Take(bytes, std::bind_front(&CurlTransfer::TakePlainBody, this)) || Refuse(k_undecodable);
    }

    bool GoesToFile() const { return _transfer->File && Status() < 300; }

    bool TakePlainBody(std::string_view bytes) {
        const WebRequest& request = _transfer->Request;
        const bool goesToFile = GoesToFile();
        // Even for a download, a body with status 300 or more is kept in memory, so it gets the
        // limit for memory and not the file's.
        const bool isErrorPage = _transfer->File && !goesToFile;
        _bodyBytes += std::ssize(bytes);
        // Checked before storing: with a limit of 10, pieces of 8 and 3 bytes make 11, and the
        // second is refused.
        if (_bodyBytes > (isErrorPage ? WebRequest::MaxBodyBytes : request.MaxBytes))
            return Refuse("The answer is too large.");

        if (!goesToFile) {
            _transfer->Response.Body += bytes;
        } else if (std::fwrite(bytes.data(), 1, bytes.size(), _transfer->File.get()) != bytes.size()) {
            return Refuse(k_unwritable);
        }

        if (request.Progress) {
            request.Progress->TotalBytes = std::max<curl_off_t>(Ask<curl_off_t>(CURLINFO_CONTENT_LENGTH_DOWNLOAD_T), 0);
            request.Progress->Bytes = _bodyBytes;
        }
        return true;
    }

    /// The first reason counts.
    bool Refuse(const char* reason) {
        if (!_refusal) _refusal = reason;
        return false;
    }

    int Status() const { return static_cast<int>(Ask<long>(CURLINFO_RESPONSE_CODE)); }

    template <class Value>
    Value Ask(CURLINFO info) const {
        Value value{};
        curl_easy_getinfo(_easy, info, &value);
        return value;
    }

    CURLM* _multi;
    std::shared_ptr<Transfer> _transfer;
    CURL* _easy = curl_easy_init();
    curl_slist* _headers = nullptr;
    curl_slist* _detour = nullptr;
    size_t _headerBytes = 0;
    std::int64_t _bodyBytes = 0;
    std::optional<Inflater> _inflater;
    const char* _refusal = nullptr;
};

void FinishEnded(CURLM* multi) {
    int messagesLeft = 0;
    while (const CURLMsg* message = curl_multi_info_read(multi, &messagesLeft)) {
        CurlTransfer* transfer = nullptr;
        // The private pointer leads back to an object in the list of `Run`, which therefore
        // removes ended transfers only after this loop.
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        if (message->msg == CURLMSG_DONE) transfer->Finish(message->data.result);
    }
}

}  // namespace

TransferThread::TransferThread() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    _multi = curl_multi_init();
    _thread = std::thread(&TransferThread::Run, this);
}

TransferThread::~TransferThread() {
    _isStopping = true;
    curl_multi_wakeup(_multi);
    // `Run` destroys its transfers on the way out, so after the join no handle is left in the
    // multi handle that is freed next.
    _thread.join();
    curl_multi_cleanup(_multi);
    curl_global_cleanup();
}

void TransferThread::Start(std::shared_ptr<Transfer> transfer) {
    const std::scoped_lock lock(_mutex);
    _arrived.push_back(std::move(transfer));
    // A wake-up sent between two polls ends the next one at once, so none is lost.
    curl_multi_wakeup(_multi);
}

// Does not wait: the thread may touch the transfer a little longer, which its shared ownership
// allows.
void TransferThread::Abort(Transfer& transfer) {
    transfer.IsAborted = true;
    curl_multi_wakeup(_multi);
}

void TransferThread::Run() {
    // A peer that hangs up must fail the write, not end the process.
    sigset_t brokenPipe;
    sigemptyset(&brokenPipe);
    sigaddset(&brokenPipe, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);

    std::list<CurlTransfer> underWay;
    while (!_isStopping) {
        {
            const std::scoped_lock lock(_mutex);
            for (auto& transfer : std::exchange(_arrived, {})) underWay.emplace_back(_multi, std::move(transfer));
        }
        int running = 0;
        curl_multi_perform(_multi, &running);
        FinishEnded(_multi);
        underWay.remove_if([](const CurlTransfer& transfer) { return transfer.IsOver(); });
        curl_multi_poll(_multi, nullptr, 0, k_idleMilliseconds, nullptr);
    }
}

}  // namespace Orvane

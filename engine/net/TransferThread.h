#pragma once

// Private to this folder: the one thread on which libcurl moves all web requests on, sharing its connections among
// them. It starts with the first request that leaves the process.

#include <chrono>
#include <cstdio>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/net/Address.h"
#include "engine/net/Network.h"
#include "engine/net/WebRequest.h"

namespace Orvane {

struct FileCloser {
    void operator()(std::FILE* file) const { std::fclose(file); }
};
using FileHandle = std::unique_ptr<std::FILE, FileCloser>;

/// One request and its answer. It is the thread's from `Start` until it is finished.
struct Transfer {
    using Deadline = std::optional<std::chrono::steady_clock::time_point>;

    Transfer(WebRequest request, WebAddress address, ConnectionPlan plan, Deadline endsBy)
        : Request(std::move(request)), Address(std::move(address)), Plan(std::move(plan)), EndsBy(endsBy) {}

    WebRequest Request;
    WebAddress Address;
    ConnectionPlan Plan;
    Deadline EndsBy;
    FileHandle File;  // takes the body of a successful answer
    WebResponse Response;
    std::function<void()> WhenDone;        // posted to the main thread, unless the transfer was aborted
    std::atomic<bool> IsFinished = false;  // set just before that
    std::atomic<bool> IsAborted = false;
};

class TransferThread {
public:
    TransferThread();
    /// Drops what is under way.
    ~TransferThread();

    void Start(std::shared_ptr<Transfer> transfer);
    void Abort(Transfer& transfer);

private:
    void Run();

    void* _multi = nullptr;
    std::mutex _mutex;
    std::vector<std::shared_ptr<Transfer>> _arrived;
    std::atomic<bool> _isStopping = false;
    std::thread _thread;
};

}  // namespace Orvane

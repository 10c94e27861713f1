#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <future>
#include <mutex>
#include <thread>

#include "engine/render/Image.h"

namespace Orvane {

/// Draws pictures on a thread of its own, in the order in which they are asked for. One thread is enough, and leaves
/// the other cores to the game.
class PictureMaker {
public:
    PictureMaker() = default;
    PictureMaker(const PictureMaker&) = delete;
    /// Leaves undrawn what has not been begun.
    ~PictureMaker();

    /// `draw` must need nothing that the main thread may change.
    std::future<Image> Order(std::function<Image()> draw);

private:
    void Work();

    std::mutex _lock;
    std::condition_variable _news;
    std::deque<std::packaged_task<Image()>> _orders;
    bool _isClosing = false;
    std::thread _thread{&PictureMaker::Work, this};  // last, for it uses the others
};

}  // namespace Orvane

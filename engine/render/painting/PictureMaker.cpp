#include "engine/render/painting/PictureMaker.h"

#include <utility>

namespace Orvane {

PictureMaker::~PictureMaker() {
    {
        const std::lock_guard lock(_lock);
        _isClosing = true;
    }
    _news.notify_one();
    _thread.join();
}

std::future<Image> PictureMaker::Order(std::function<Image()> draw) {
    std::packaged_task<Image()> order(std::move(draw));
    std::future<Image> picture = order.get_future();
    {
        const std::lock_guard lock(_lock);
        _orders.push_back(std::move(order));
    }
    _news.notify_one();
    return picture;
}

void PictureMaker::Work() {
    for (std::unique_lock lock(_lock);; lock.lock()) {
        _news.wait(lock, [&] { return _isClosing || !_orders.empty(); });
        if (_isClosing) return;

        std::packaged_task<Image()> order = std::move(_orders.front());
        _orders.pop_front();
        lock.unlock();
        order();
    }
}

}  // namespace Orvane

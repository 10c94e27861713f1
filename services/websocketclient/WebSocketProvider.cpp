/*
 * Implements the queue that carries texts between threads, with one mutex held for the whole of
 * each operation.
 */
#include "services/websocketclient/WebSocketProvider.h"

namespace Veskar::Core::CommunicationServices::WebsocketClient {

void TextQueue::Enqueue(std::string text) {
    const std::lock_guard lock(_mutex);
    _texts.push_back(std::move(text));
}

std::optional<std::string> TextQueue::TryDequeue() {
    const std::lock_guard lock(_mutex);
    if (_texts.empty()) return std::nullopt;
    std::string oldest = std::move(_texts.front());
    _texts.pop_front();
    return oldest;
}

// Other threads may change the number right after; only TryDequeue tells whether a text is left.
int TextQueue::Count() const {
    const std::lock_guard lock(_mutex);
    return static_cast<int>(_texts.size());
}

}  // namespace Veskar::Core::CommunicationServices::WebsocketClient

/*
 * Routes events from the browser's script layer to the provider that was registered under the
 * socket's number. The constructor enters the provider in a global map, and each static delegate
 * looks it up there before touching it. Open, error and close events only set the state that State
 * returns, while a message goes into ListenQueue and is then announced.
 */
#include "services/websocketclient/WebGLWebSocketProvider.h"

#include <map>

#include "engine/base/Global.h"
#include "framework/debug/DebugManager.h"
#include "services/secrets/Secrets.h"

namespace Veskar::Core::CommunicationServices::WebsocketClient {
namespace {

using Instances = std::map<int, Ref<WebGLWebSocketProvider>>;

const auto k_webGLLog = Debug::DebugManager::GetDebug<WebGLWebSocketProvider>();

// Null both for an unknown number and for a provider that has since been destroyed, whose Ref is
// then empty.
WebGLWebSocketProvider* Find(int instanceId) {
    const Instances& instances = Global<Instances>();
    // A lookup with [] would add an empty entry for each unknown number.
    const auto found = instances.find(instanceId);
    return found == instances.end() ? nullptr : found->second.Get();
}

}  // namespace

WebGLWebSocketProvider::WebGLWebSocketProvider(int jsInstanceId) {
    // A later provider with the same number takes over its events.
    Global<Instances>()[jsInstanceId] = this;
}

void WebGLWebSocketProvider::DelegateOnOpenEvent(int instanceId) {
    k_webGLLog->InfoFormat("Static DelegateOnOpenEvent called: id = {0}", instanceId);
    WebGLWebSocketProvider* provider = Find(instanceId);
    if (!provider) return;

    k_webGLLog->Info("Instance DelegateOnOpenEvent called:");
    provider->_state = ProviderSocketState::Open;
}

void WebGLWebSocketProvider::DelegateOnMessageEvent(int instanceId, std::string_view bytes) {
    k_webGLLog->InfoFormat("Static DelegateOnMessageEvent called: id = {0}", instanceId);
    WebGLWebSocketProvider* provider = Find(instanceId);
    if (!provider) return;

    k_webGLLog->InfoFormat("Instance DelegateOnMessageEvent called: message string = '{0}'",
                           Secrets::TextForLog(bytes));
    // Queued before the event is raised, so that a subscriber can take the text at once. The copy
    // is needed because the view does not own its bytes.
    provider->ListenQueue.Enqueue(std::string(bytes));
    provider->OnListenQueueReceivedMessage.Raise();
}

void WebGLWebSocketProvider::DelegateOnErrorEvent(int instanceId, std::string_view errorMessage) {
    k_webGLLog->InfoFormat("Static DelegateOnErrorEvent called: id = {0}", instanceId);
    WebGLWebSocketProvider* provider = Find(instanceId);
    if (!provider) return;

    k_webGLLog->InfoFormat("Instance DelegateOnErrorEvent called: errorMsg = {0}", Secrets::TextForLog(errorMessage));
    provider->_state = ProviderSocketState::Aborted;
}

void WebGLWebSocketProvider::DelegateOnCloseEvent(int instanceId, WebSocketCloseCode closeCode) {
    const int code = static_cast<int>(closeCode);
    k_webGLLog->InfoFormat("Static DelegateOnCloseEvent called: id = {0} closeCode = {1}", instanceId, code);
    WebGLWebSocketProvider* provider = Find(instanceId);
    if (!provider) return;

    k_webGLLog->InfoFormat("Instance DelegateOnCloseEvent called: closeCode = {0}", code);
    // The state is overwritten whatever it was, so an error followed by a close ends as Closed,
    // not Aborted. The code itself is only logged.
    provider->_state = ProviderSocketState::Closed;
}

}  // namespace Veskar::Core::CommunicationServices::WebsocketClient

/*
 * Sends requests through the route dispatcher and turns what comes back, including exceptions,
 * into response values. Calls by key and calls by route definition share the same middle: wait for
 * the send to end, let `Judge` sort failure from success, then let `ReadBody` fill a record from
 * the text. The path by key also measures the clock difference and hands the body to the data
 * store before it reads the links; the path by route leaves the store alone. An error from `Judge`
 * ends either path before the body is parsed.
 */
#include "gmsdk/transport/ServiceBase.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Tasks.h"
#include "engine/base/Text.h"
#include "engine/json/Json.h"
#include "gmsdk/transport/DataStore.h"
#include "gmsdk/transport/Exceptions.h"
#include "gmsdk/transport/RouteDispatcher.h"
#include "gmsdk/transport/SdkLog.h"

namespace Veskar::GameManager {
namespace {

using Sending = Task<std::shared_ptr<Http::IHttpResponse>>;

/// Seconds, with every retry. After more than that the device has slept, and nobody knows how old the answer is.
constexpr double k_longestCall = 30;

// Status 0 marks an error that was found on this side, not one reported by the server.
ResponseLinks ParsingError() {
    return ResponseLinks::BuildErrorResponse(
        0, "An error occurred parsing the provided JSON. Look at the console for more details");
}

/// Logs why a request could not be made, and gives the message for its answer.
std::string ReportFailedSend(const std::exception_ptr& failure) {
    // Rethrowing is how the type held by an `exception_ptr` is found out. The catch blocks differ
    // in the line they log, and control then reaches the common return below.
    try {
        std::rethrow_exception(failure);
    } catch (const Exceptions::GMMissingURLException&) {
        SdkLog().Error("Missing URL Exception follows", failure);
    } catch (const Exceptions::GMAPIException& exception) {
        SdkLog().Error("Network Error Exception follows", failure);
        // The inner exception is the cause of the network error, so its message is preferred to
        // that of the wrapper.
        if (exception.InnerException) return MessageOf(exception.InnerException);
    } catch (...) {
        SdkLog().Error("Failed to execute the request: other error", failure);
    }
    return MessageOf(failure);
}

// Both findings are logged and nothing more: an undeclared or unexpected type does not make the
// call fail. Types are compared as whole strings, so "application/json; charset=utf-8" does not
// match a listed "application/json". An empty list accepts any type.
void CheckContentType(const std::optional<std::string>& contentType, RouteKeys key,
                      const std::vector<std::string>& acceptedTypes) {
    if (!contentType) {
        SdkLog().WarnFormat("{0} had body but did not declare a content type, falling back to Accept type.", key);
    } else if (!acceptedTypes.empty() && std::ranges::count(acceptedTypes, *contentType) == 0) {
        SdkLog().ErrorFormat(
            "Response for {0} included Content-Type '{1}' which was not included in the list of "
            "permissible content types",
            key, *contentType);
    }
}

/// How a send that has ended went, without a look into the body of a success.
ResponseLinks Judge(const Sending& sending, RouteKeys key, const std::vector<std::string>& acceptedTypes) {
    if (!sending.HasSucceeded()) return ResponseLinks::BuildErrorResponse(0, ReportFailedSend(sending.Failure()));

    const std::shared_ptr<Http::IHttpResponse> answer = sending.Result();
    // The body serves as the error message only if the network part worked, as then the server
    // wrote it. Otherwise the message is empty.
    if (!answer->Success())
        return ResponseLinks::BuildErrorResponse(answer->ResultCode(), answer->NetworkSuccess() ? answer->Body() : "");

    ResponseLinks response;
    response.StatusCode = answer->ResultCode();
    response.Headers = answer->Headers();
    response.ResponseContentType = response.Headers.Find("content-type");
    CheckContentType(response.ResponseContentType, key, acceptedTypes);
    return response;
}

std::string JsonFailureText(const JsonError& error) {
    // A syntax error means that the text is not JSON; any other `JsonError` means that it is JSON
    // which does not fit the type.
    const bool isMalformed = dynamic_cast<const JsonSyntaxError*>(&error) != nullptr;
    return Format(isMalformed ? "Deserialisation failed! Malformed data! Error: '{0}'"
                              : "Data validation failed!Malformed data! Error: '{0}'",
                  error.what());
}

enum class BodyWas { Read, Nothing, Unreadable };

// `Unreadable` can leave members in the record that were read before the error, so callers must
// discard or replace them. `Nothing` means that the text held no value to read.
BodyWas ReadBody(const std::string& body, const TypeInfo& type, void* record) {
    try {
        return PopulateFromJson(body, type, record) ? BodyWas::Read : BodyWas::Nothing;
    } catch (const JsonError& error) {
        SdkLog().ErrorFormat("{0} - Data: {1}", JsonFailureText(error), BodyForLog(body));
        return BodyWas::Unreadable;
    }
}

}  // namespace

std::string ServiceBase::HttpDomain() const {
    return RouteList().HttpDomain();
}

Routes& ServiceBase::RouteList() const {
    return _routeDispatcher.RouteList();
}

RouteDefinition::Builder ServiceBase::Route(RouteKeys key, MethodType method, const std::string& path) const {
    return CopyOf({.key = key, .Url = HttpDomain() + path, .Method = method, .Auth = AuthType::SessionAuth}, true);
}

Task<ResponseLinks> ServiceBase::PerformManagedRoute(RouteKeys key, std::string outboundContentType,
                                                     std::optional<std::string> body, WebHeaders requestHeaders,
                                                     bool addAcceptAndContentTypeHeaders, BodyHandler bodyHandler) {
    const RouteDefinition* registered = RouteList().Get(key);
    // Copied before the wait, so nothing after it depends on the registered route. A key without a
    // route gives an empty list, which turns off the check of the content type.
    const std::vector<std::string> acceptedTypes = registered ? registered->AcceptHeader : std::vector<std::string>();
    const DateTime asked = Clock::UtcNow();
    const Sending sending =
        _routeDispatcher.PerformRoute(key, RouteDefinition::DefaultTimeoutSeconds, std::move(outboundContentType),
                                      std::move(body), std::move(requestHeaders), addAcceptAndContentTypeHeaders);
    // Waits for the end without taking the result, so a failure stays in the task for `Judge` to
    // report instead of being thrown here.
    co_await WhenAny({sending});
    ResponseLinks response = Judge(sending, key, acceptedTypes);
    if (response.WasError) co_return response;

    const std::string& text = sending.Result()->Body();
    // The declared type comes first, then the first accepted one, then an empty text.
    const std::string contentType =
        response.ResponseContentType.value_or(acceptedTypes.empty() ? "" : acceptedTypes[0]);
    const DateTime now = Clock::UtcNow();
    const std::optional<DateTime> date = response.Headers.Date();
    // Positive when the device's clock is ahead: a local time of 1000 against a server date of 940
    // gives 60. If the answer arrives 30 seconds or more after the request, the earlier value is
    // kept, because the date in it may be long past.
    if (date && now < asked.AddSeconds(k_longestCall)) _dataStore.ClockAhead = now.UnixSeconds() - date->UnixSeconds();
    // Guarded, so that a handler that throws does not keep the answer from the cache.
    if (bodyHandler) Guarded([&] { bodyHandler(text); });
    // The cache gets the raw text whether or not links can be read from it later. `CachedAs` is
    // set only if the store took the answer.
    if (_dataStore.HandleResponse(contentType, text, response.Headers)) response.CachedAs = contentType;
    // A blank body is a success without links. It has to leave here, since below a text without a
    // value counts as a parsing error.
    if (IsBlank(text)) co_return response;

    const BodyWas outcome = ReadBody(text, TypeOf<ResponseLinks>(), &response);
    if (outcome == BodyWas::Nothing) co_return ParsingError();
    // Some links may have been read before the error, and half a list must not pass for a whole
    // one.
    if (outcome == BodyWas::Unreadable) response.links.clear();
    co_return response;
}

ResponseLinks ServiceBase::OfflineError() {
    return ResponseLinks::BuildErrorResponse(0, "Could not perform the request in offline mode");
}

RouteDefinition::Builder ServiceBase::CopyOf(RouteDefinition route, bool addAcceptAndContentTypeHeaders) const {
    RouteDefinition::Builder builder(HttpDomain());
    builder.WithRouteDefinition(std::move(route)).WithAddAcceptAndContentTypeHeaders(addAcceptAndContentTypeHeaders);
    return builder;
}

// `Perform` passes one object as both record and envelope, so the envelope is written first and
// the body is read into the record afterwards. A body without a value leaves the record as it was,
// and the call is still a success. The references and the record must stay alive until the task
// ends.
Task<> ServiceBase::PerformInto(RouteDefinition route, const TypeInfo& type, void* record, ResponseEnvelope& envelope) {
    // The route is passed on without a move, because its key and accepted types are needed after
    // the wait.
    const Sending sending = _routeDispatcher.PerformRoute(route);
    co_await WhenAny({sending});
    envelope = Judge(sending, route.key, route.AcceptHeader);
    if (!envelope.WasError && ReadBody(sending.Result()->Body(), type, record) == BodyWas::Unreadable)
        envelope = ParsingError();
}

// This is no coroutine: the model is turned into text before the function returns, so the caller's
// model need not outlive the call. If that fails, nothing is sent and the task returned has
// already ended with an error.
Task<ResponseLinks> ServiceBase::PerformWithModel(RouteKeys key, std::string outboundContentType, const TypeInfo& type,
                                                  const void* model, WebHeaders requestHeaders,
                                                  bool addAcceptAndContentTypeHeaders) {
    std::optional<std::string> body;
    try {
        body = ToJson(type, model);
    } catch (const JsonError& error) {
        SdkLog().Error(JsonFailureText(error));
        return CompletedTask(ResponseLinks::BuildErrorResponse(0, "Error serialising data for transmission"));
    }
    return PerformManagedRoute(key, std::move(outboundContentType), std::move(body), std::move(requestHeaders),
                               addAcceptAndContentTypeHeaders);
}

}  // namespace Veskar::GameManager

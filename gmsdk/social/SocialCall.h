#pragma once

// One call of a social service, and the four forms in which its result is handed back. Offline nothing is sent. No
// trouble with server, network or answer is thrown; only an address that is none fails the task, with `ArgumentError`.
// Include this in .cpp files.

#include "engine/json/Json.h"
#include "gmsdk/social/SocialContext.h"
#include "gmsdk/transport/ServiceBase.h"

namespace Veskar::GameManager {

struct SocialCall {
    RouteKeys Key = RouteKeys::Unused;
    MethodType Method = MethodType::GET;
    std::string Path;                // below the server's address
    std::optional<std::string> Url;  // a whole address, in place of `Path`
    std::string Accept;              // empty: that of the answer's record, if it has one
    std::vector<int> ExpectedErrors;
    std::string ContentType;
    std::optional<std::string> Body;
    WebHeaders Headers;

    /// Sends the record as the body, under its own content type.
    template <class Model>
    SocialCall With(const Model& model) && {
        ContentType = Model::ContentType;
        Body = ToJson(model);
        return std::move(*this);
    }

    RouteDefinition ToRoute(const ServiceBase& base) const;
};

/// The form of a member that takes any object, or null, and nothing else.
void ReadJsonObject(JsonReader& reader, JsonValue& value);

/// The part that is the same for all kinds of answer, which keeps it out of the templates below.
Task<> CallInto(SocialContext context, SocialCall call, const TypeInfo& type, void* record, ResponseEnvelope& envelope);

/// The envelope in every case.
template <class T>
Task<T> CallForEnvelope(SocialContext context, SocialCall call) {
    if constexpr (requires { T::AcceptHeader; }) {
        if (call.Accept.empty()) call.Accept = T::AcceptHeader;
    }
    T record;
    co_await CallInto(context, std::move(call), TypeOf<T>(), &record, record);
    if (record.WasError) co_return T::BuildErrorResponse(record.StatusCode, record.ErrorMessage);
    co_return std::move(record);
}

/// The envelope, or none when offline.
template <class T>
Task<std::optional<T>> CallIfOnline(SocialContext context, SocialCall call) {
    if (!context.IsOnline()) co_return std::nullopt;
    co_return co_await CallForEnvelope<T>(context, std::move(call));
}

/// The envelope of a success; the callback hears of every end.
template <class T>
Task<std::optional<T>> CallAndTell(SocialContext context, SocialCall call, OnComplete onComplete) {
    T response = co_await CallForEnvelope<T>(context, std::move(call));
    if (onComplete) onComplete(response.WasError, response.StatusCode);
    if (response.WasError) co_return std::nullopt;
    co_return std::move(response);
}

/// What `pick`, a member or a function, draws from the envelope.
template <class T, class Pick, class Value = std::remove_cvref_t<std::invoke_result_t<Pick, const T&>>>
Task<DataResponse<Value>> CallForData(SocialContext context, SocialCall call, Pick pick) {
    if (!context.IsOnline()) co_return ServiceBase::BuildDefaultOfflineResponse<Value>();

    const T response = co_await CallForEnvelope<T>(context, std::move(call));
    co_return {std::invoke(pick, response), response};
}

}  // namespace Veskar::GameManager

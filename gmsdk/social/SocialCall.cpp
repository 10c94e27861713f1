#include "gmsdk/social/SocialCall.h"

#include "gmsdk/transport/IOnlineAuthenticator.h"

namespace Veskar::GameManager {

RouteDefinition SocialCall::ToRoute(const ServiceBase& base) const {
    const std::string url = Url.value_or(base.HttpDomain() + Path);
    if (!WebAddress::Parse(url)) throw ArgumentError("url", "Not a whole address.");
    RouteDefinition::Builder route = base.Route(Key, Method).WithUrl(url);
    if (!Accept.empty()) route.AddAcceptHeaders({Accept});
    return route.AddExpectedErrors(ExpectedErrors)
        .WithOutboundContentType(ContentType)
        .WithBody(Body)
        .AddHeaders(Headers)
        .Build();
}

Task<> CallInto(SocialContext context, SocialCall call, const TypeInfo& type, void* record,
                ResponseEnvelope& envelope) {
    if (context.IsOnline()) {
        co_await context.Base.PerformManagedRouteInto(call.ToRoute(context.Base), type, record, envelope);
    } else {
        envelope = ResponseLinks::BuildErrorResponse(0, "Client is offline, impossible to perform the request!");
    }
}

void ReadJsonObject(JsonReader& reader, JsonValue& value) {
    if (reader.Token() != JsonToken::StartObject && reader.Token() != JsonToken::Null)
        reader.Fail("expected an object");
    reader.ReadInto(value);
}

std::string SocialContext::PlayerId() const {
    return Player.Id().value_or("");
}

bool SocialContext::IsOnline() const {
    return Player.AuthenticatedAndOnline();
}

}  // namespace Veskar::GameManager

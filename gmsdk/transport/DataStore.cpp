#include "gmsdk/transport/DataStore.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "gmsdk/transport/SerialisationUtils.h"

namespace Veskar::GameManager {
namespace {

/// Fills the slot if the answer is of its type.
template <class Model>
bool FillSlot(std::optional<Model>& slot, std::string_view contentType, std::string_view body) {
    if (contentType != Model::AcceptHeader) return false;

    const std::optional<ResponseLinks> links = SerialisationUtils::TryDeserialize<ResponseLinks>(body).Data;
    std::optional<Model> model = SerialisationUtils::TryDeserialize<Model>(body).Data;
    if (!links || !model) return false;

    if constexpr (requires { model->IsComplete(); }) {
        if (!model->IsComplete()) return false;
        if (const GenericLink* self = FindLink(links->links, "self")) model->Href = self->href;
    }
    slot = std::move(model);
    return true;
}

}  // namespace

bool DataStore::HandleResponse(std::string_view contentType, std::string_view bodyText, const WebHeaders& headers) {
    if (IsBlank(bodyText)) {
        if (contentType == PlayerStateGetModel::AcceptHeader)
            NotePlayerStateVersion(headers, headers.Find("LastModified"));
        return false;
    }

    const auto fill = [&](auto& slot) { return FillSlot(slot, contentType, bodyText); };
    if (fill(PlayerState)) {
        NotePlayerStateVersion(headers, PlayerState->last_modified);
        const auto take = [this, latest = PlayerStateUpdatedAt](const char* member, std::int64_t usual) {
            const std::int64_t seconds = PlayerState->data[member].AsInteger().value_or(usual);
            PlayerState->data.Remove(member);
            return std::clamp<std::int64_t>(seconds, 0, latest);
        };
        PlayerState->PlayKnownSince = take(PlayerStateGetModel::KnownSince, PlayerStateUpdatedAt);
        const std::int64_t waited = take(PlayerStateGetModel::SecondsWaited, 0);
        PlayerStateUpdatedAt = take(PlayerStateGetModel::PlayedAt, PlayerStateUpdatedAt - waited);
        return true;
    }
    if (fill(Inventory) || fill(InventoryVersion) || fill(InventoryDefinition)) return true;
    return fill(Session) || fill(Login) || fill(Player) || fill(ConsentList) || fill(ClansFlushingLeaderboard);
}

std::optional<std::uint64_t> DataStore::ParseEpochSeconds(const std::optional<std::string>& date) {
    const std::optional<DateTime> parsed = DateTime::Parse(date.value_or(""));
    if (!parsed) return std::nullopt;
    return std::max<std::int64_t>(0, parsed->ToUtc().UnixSeconds());
}

std::optional<std::string> DataStore::TagIn(const WebHeaders& headers) {
    std::string tag = headers.Find("ETag").value_or("");
    if (tag.starts_with("W/")) tag.erase(0, 2);  // put there by a proxy that compresses: the server knows it without
    return SerialisationUtils::TryDeserialize<std::string>(tag).Data;
}

void DataStore::NotePlayerStateVersion(const WebHeaders& headers, const std::optional<std::string>& lastModified) {
    if (const auto seconds = ParseEpochSeconds(lastModified)) PlayerStateUpdatedAt = *seconds;
    if (auto tag = TagIn(headers)) PlayerStateEtag = std::move(tag);
}

}  // namespace Veskar::GameManager

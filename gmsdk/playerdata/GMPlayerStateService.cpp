#include "gmsdk/playerdata/GMPlayerStateService.h"

#include "engine/base/Text.h"
#include "engine/json/Json.h"
#include "gmsdk/sessions/AuthData.h"
#include "gmsdk/transport/IOnlineAuthenticator.h"
#include "gmsdk/transport/Routes.h"
#include "gmsdk/transport/SdkLog.h"
#include "gmsdk/transport/ServiceBase.h"
#include "services/timeservice/ITimeProvider.h"

namespace Veskar::GameManager::PlayerState {
namespace {

constexpr const char* k_stateMediaType = PlayerStateGetModel::AcceptHeader;
constexpr int k_noCloudSave = 404;
constexpr int k_anotherVersion = 412;

struct PlayerStatePutModel {
    JsonValue data;
    ORVANE_MEMBERS(PlayerStatePutModel, (), data)
};

/// What the cache holds of the cloud's copy, to be put back after an answer that must not count.
struct CloudSlots {
    explicit CloudSlots(const DataStore& cache)
        : State(cache.PlayerState), Etag(cache.PlayerStateEtag), UpdatedAt(cache.PlayerStateUpdatedAt) {}

    void PutBack(DataStore& cache) const {
        cache.PlayerState = State;
        cache.PlayerStateEtag = Etag;
        cache.PlayerStateUpdatedAt = UpdatedAt;
    }

    std::optional<PlayerStateGetModel> State;
    std::optional<std::string> Etag;
    std::uint64_t UpdatedAt;
};

std::string Quoted(const std::string& tag) {
    return JsonValue(tag).ToJson();
}

}  // namespace

std::string GetRemotePlayerStateResult::ToString() const {
    return Format("data: {0} updateAt: {1} wasError: {2} statusCode: {3}", IsNullData() ? "" : data.ToJson(),
                  updatedAt.value_or(""), wasError, statusCode);
}

GMPlayerStateService::GMPlayerStateService(Core::TimeService::ITimeProvider& time, ServiceBase& serviceBase,
                                           const IOnlineAuthenticator& authenticator, PlayerStateDataStore record)
    : _time(time),
      _serviceBase(serviceBase),
      _cache(serviceBase.Cache()),
      _authenticator(authenticator),
      _record(std::move(record)) {}

void GMPlayerStateService::RegisterDataProvider(std::shared_ptr<IPlayerStateProvider> provider) {
    _providers.insert_or_assign(provider->Name(), provider);
    if (_initialised) provider->Initialise(nullptr);
}

void GMPlayerStateService::InitialiseProviders() {
    for (const auto& provider : _providers.Values()) provider->Initialise(nullptr);
}

void GMPlayerStateService::LoadInternalData(const PlayerState& state) {
    for (const auto& provider : _providers.Values()) {
        provider->Clear();
        if (const JsonValue* part = state.internalData.Find(provider->Name())) {
            provider->LoadStateData(part->IsObject() ? *part : JsonValue());
        }
    }
}

void GMPlayerStateService::PatchInternalData(PlayerState& state) {
    for (const auto& provider : _providers.Values()) state.internalData[provider->Name()] = provider->GetStateData();
}

Task<std::shared_ptr<void>> GMPlayerStateService::LoadState(LoadRequest request) {
    if (request.ForcesOffline || !_authenticator.AuthenticatedAndOnline()) co_return LoadDeviceCopy(request.Type);

    Cloud cloud = co_await AskCloud();
    if (cloud != Cloud::Unknown && _record.GetIsSavedOffline()) {
        if (co_await Merge(request, false)) co_return nullptr;
        cloud = co_await AskCloud();
    }
    if (cloud == Cloud::Unknown) co_return LoadDeviceCopy(request.Type);

    const std::string remote = RemoteDataOf(_cache).ToJson();
    if (const std::optional<std::string> fault = request.Type.FaultOf(remote)) {
        SdkLog().Warn("Loading local data due to remote deserialisation error: " + *fault);
        co_return LoadDeviceCopy(request.Type);
    }

    // Still unconfirmed: the upload failed, or the game has saved in the meantime.
    const PlayerStateData local = _record.Load().value_or(PlayerStateData());
    if (local.SavedWhileOffline && !request.Type.FaultOf(local.Data)) co_return LoadDeviceCopy(request.Type);

    const std::uint64_t time =
        DataStore::ParseEpochSeconds(_cache.PlayerState->last_modified).value_or(local.UpdatedAt);
    _record.Save({false, remote, _cache.PlayerStateEtag, time});
    _isCloudCopyWaiting = false;
    OnLoad.Raise();
    co_return request.Type.Read(remote);
}

std::shared_ptr<void> GMPlayerStateService::LoadDeviceCopy(StateType type) {
    const std::string json = _record.GetData();
    OnLoad.Raise();
    return type.Read(json);
}

Task<std::optional<std::string>> GMPlayerStateService::Load() {
    if (co_await AskCloud() == Cloud::HasSave) SetLocalETag(_cache.PlayerStateEtag);
    OnLoad.Raise();
    if (RemoteDataOf(_cache).IsNull()) co_return std::nullopt;
    co_return RemoteDataOf(_cache).ToJson();
}

Task<bool> GMPlayerStateService::InitialiseState(LoadRequest request) {
    if (_initialised) co_return false;

    bool isOffline = request.ForcesOffline || !_authenticator.AuthenticatedAndOnline();
    if (!isOffline) isOffline = co_await AskCloud() == Cloud::Unknown;
    const bool isHandedOver = co_await Merge(request, isOffline);
    OnInit.Raise();
    _initialised = true;
    co_return isHandedOver;
}

/// True when the decision was handed over.
Task<bool> GMPlayerStateService::Merge(LoadRequest request, bool isOffline) {
    MergeOperation operation = _record.Merge(request.Type, isOffline);
    _sinceDecision = SinceDecision::Nothing;
    if (const JsonValue& remote = RemoteDataOf(_cache); !remote.IsNull()) {
        if (const std::optional<std::string> fault = request.Type.FaultOf(remote.ToJson())) {
            SdkLog().Warn(*fault);
            co_return false;
        }
        operation.remote = remote;
    }

    const auto takeCloudCopy = [&] {
        operation.localOutdated = !operation.remote.IsNull();
        operation.remoteOutdated = operation.askPlayer = false;
    };
    if (operation.local.IsNull()) {
        if (operation.remoteOutdated) takeCloudCopy();
    } else if (isOffline) {
        // The cache's data is that of the last read, so it may be older than the version that its tag names.
        if (GetLocalETag() == GetRemoteETag()) operation.localOutdated = false;
        operation.remoteOutdated = false;  // nor does it tell what an upload would overwrite
    } else if (operation.local == operation.remote) {
        // The upload arrived, though its answer may not have. Sent again, it would look newer than it is, and win
        // over what another device has saved since.
        SetLocalETag(GetRemoteETag());
        if (!request.IsManual) takeCloudCopy();
    }

    if (!_providers.empty() && (operation.localOutdated || operation.remoteOutdated)) {
        const JsonValue& winner = operation.localOutdated ? operation.remote : operation.local;
        LoadInternalData(FromJsonValue<PlayerState>(winner).value_or(PlayerState()));
    }

    if (!request.IsManual || !operation.askPlayer) {
        co_await PerformMerge(std::move(operation));
        co_return false;
    }
    _isCloudCopyWaiting = operation.localOutdated && GetLocalETag() != GetRemoteETag();
    if (request.OnDecision) request.OnDecision(operation);
    co_return true;
}

Task<> GMPlayerStateService::PerformMerge(MergeOperation operation) {
    if (_sinceDecision == SinceDecision::Deleted) co_return;
    _isCloudCopyWaiting = false;
    if (operation.localOutdated) PerformMergeToLocal();
    if (operation.remoteOutdated && !operation.local.IsNull()) co_await SaveOnRemoteOutdated(std::move(operation));
}

void GMPlayerStateService::PerformMergeToLocal() {
    _record.MergeToLocal(false);
    _isCloudCopyWaiting = false;
}

void GMPlayerStateService::SetLocalETag(std::optional<std::string> tag) {
    _record.SetLocalETag(std::move(tag));
    _isCloudCopyWaiting = false;
}

Task<> GMPlayerStateService::SaveOnRemoteOutdated(MergeOperation operation) {
    const int resets = _resets;
    const auto turn = co_await _uploads.Enter();
    if (resets != _resets) co_return;

    // The game may save while the decision waits, and again while the upload does.
    const PlayerStateData before = _record.Load().value_or(PlayerStateData());
    const bool hasSavedSince = _sinceDecision == SinceDecision::Saved || before.UpdatedAt > operation.localTime;
    const std::string json = hasSavedSince && before.SavedWhileOffline ? before.Data : operation.local.ToJson();
    if (co_await PutRemote(json, "") != Put::Confirmed) co_return;

    if (_record.GetData() == before.Data) {
        _record.SaveStateToDataStore(json, false);
    } else {
        SetLocalETag(GetRemoteETag());
    }
}

void GMPlayerStateService::SaveJsonLocal(std::string json) {
    const std::uint64_t now = _time.UtcNow().UnixSeconds();
    if (_sinceDecision == SinceDecision::Nothing) _sinceDecision = SinceDecision::Saved;
    std::vector<std::string> sent;
    if (_authenticator.AuthenticatedAndOnline()) sent.push_back(DigestOf(json));
    if (_isCloudCopyWaiting) {
        _record.Save({true, std::move(json), std::nullopt, now, std::move(sent)});
    } else {
        _cache.PlayerStateUpdatedAt = now;
        _record.SaveStateToDataStore(std::move(json), true, std::move(sent));
    }
    OnSave.Raise();
}

Task<IGMPlayerStateService::PutResult> GMPlayerStateService::SaveJsonRemote(std::string json) {
    using enum PutPlayerStateResult;
    if (!_authenticator.AuthenticatedAndOnline()) co_return {false, Failure};

    const Put put = co_await PutOverKnownVersion(std::move(json));
    if (put == Put::Failed) co_return {false, Failure};
    if (put == Put::Refused) co_return {false, Failure_Etag_Mismatch};
    OnSave.Raise();
    co_return {true, Succuss};
}

Task<bool> GMPlayerStateService::SaveJsonBothWays(std::string json, bool forceOffline, bool saveOfflineIfEtagFails) {
    if (forceOffline || !_authenticator.AuthenticatedAndOnline()) {
        SaveJsonLocal(std::move(json));
        co_return true;
    }

    const int resets = _resets;
    const Put put = co_await PutOverKnownVersion(json);
    const bool hasFailed = put == Put::Failed || put == Put::Refused;
    if (resets != _resets || (hasFailed && !saveOfflineIfEtagFails)) co_return false;

    if (_isCloudCopyWaiting) {
        SaveJsonLocal(std::move(json));
        co_return true;
    }
    _record.SaveStateToDataStore(std::move(json), put != Put::Confirmed);
    OnSave.Raise();
    co_return true;
}

void GMPlayerStateService::InitRoutes(const PersistentData::AuthData* authData, ServiceBase& via) {
    // Routes that were copied from the SDK's lead to this player, and must never answer for another.
    if (!authData && !_authenticator.AuthenticatedAndOnline()) return;

    const std::string playerId = (authData ? authData->PlayerID() : _authenticator.Id()).value_or("");
    const std::string path = PathOf("/player-state/{0}", playerId);
    Routes& routes = via.RouteList();
    routes.Add(RouteKeys::GetPlayerState, MethodType::GET, path, {k_noCloudSave}, AuthType::SessionAuth,
               {k_stateMediaType});
    routes.Add(RouteKeys::PutPlayerState, MethodType::PUT, path, AuthType::SessionAuth, {k_stateMediaType});
}

Task<GetRemotePlayerStateResult> GMPlayerStateService::GetRemote(const PersistentData::AuthData* authData) {
    return ReadCloud(authData, _serviceBase);
}

Task<GetRemotePlayerStateResult> GMPlayerStateService::GetRemote(const PersistentData::AuthData& authData,
                                                                 ServiceBase& via) {
    return ReadCloud(&authData, via);
}

Task<GetRemotePlayerStateResult> GMPlayerStateService::ReadCloud(const PersistentData::AuthData* authData,
                                                                 ServiceBase& via) {
    InitRoutes(authData, via);
    DataStore& cache = via.Cache();
    const int resets = _resets;
    std::optional<CloudSlots> before;
    const ResponseLinks answer =
        co_await via.PerformManagedRoute(RouteKeys::GetPlayerState, k_stateMediaType, std::nullopt, {}, true,
                                         [&](const std::string&) { before.emplace(cache); });

    // The tag of an answer without a save would let this device overwrite a version that it has not seen.
    const bool hasBroughtSave =
        resets == _resets && answer.CachedAs == k_stateMediaType && !RemoteDataOf(cache).IsNull();
    if (before && !hasBroughtSave) before->PutBack(cache);

    GetRemotePlayerStateResult result;
    result.data = RemoteDataOf(cache);
    if (cache.PlayerState) result.updatedAt = cache.PlayerState->last_modified;
    result.wasError = !hasBroughtSave;
    result.statusCode = resets == _resets ? answer.StatusCode : 0;
    OnGet.Raise(result.wasError, result.statusCode == k_noCloudSave);
    co_return result;
}

/// Reads this player's cloud save into the cache.
Task<GMPlayerStateService::Cloud> GMPlayerStateService::AskCloud() {
    const GetRemotePlayerStateResult result = co_await GetRemote();
    if (result.WasNon404Error()) co_return Cloud::Unknown;

    if (!_cache.PlayerStateEtag) _cache.PlayerStateEtag = "";
    if (!result.wasError) co_return Cloud::HasSave;

    _cache.PlayerState.reset();
    _record.Change([](PlayerStateData& record) { record.Etag = record.Etag.value_or(""); });
    co_return Cloud::Empty;
}

Task<GMPlayerStateService::Put> GMPlayerStateService::PutOverKnownVersion(std::string json) {
    const int resets = _resets;
    const auto turn = co_await _uploads.Enter();
    if (resets != _resets) co_return Put::Failed;
    if (_isCloudCopyWaiting) co_return Put::Refused;

    const std::optional<std::string> tag = _cache.PlayerStateEtag ? _cache.PlayerStateEtag : _record.GetETag();
    if (!tag) {
        const Cloud cloud = co_await AskCloud();
        if (cloud == Cloud::Unknown) co_return Put::Failed;
        if (cloud == Cloud::HasSave) {
            // Only a load may take that save's tag: it brings the save along.
            ForgetCloud();
            co_return Put::Refused;
        }
    }
    co_return co_await PutRemote(std::move(json), tag.value_or(""));
}

/// With an empty `ifMatch` it overwrites whatever is there.
Task<GMPlayerStateService::Put> GMPlayerStateService::PutRemote(std::string json, std::string ifMatch) {
    InitRoutes(nullptr, _serviceBase);
    WebHeaders headers;
    if (!ifMatch.empty()) headers.Set("If-Match", Quoted(ifMatch));

    const int resets = _resets;
    const ResponseLinks answer = co_await _serviceBase.PerformManagedRoute(
        RouteKeys::PutPlayerState, k_stateMediaType, PlayerStatePutModel{JsonValue::Parse(json)}, headers);
    if (resets != _resets) ForgetCloud();
    OnPut.Raise(answer.WasError);

    if (answer.StatusCode == k_anotherVersion) co_return Put::Refused;
    if (answer.WasError) {
        SdkLog().Error(answer.ErrorMessage.empty() ? "response is null" : answer.ErrorForLog());
        co_return Put::Failed;
    }
    const bool hasNewTag = _cache.PlayerStateEtag && answer.Headers.Find("ETag") == Quoted(*_cache.PlayerStateEtag);
    co_return hasNewTag ? Put::Confirmed : Put::Taken;
}

void GMPlayerStateService::ForgetCloud() {
    _isCloudCopyWaiting = false;
    _cache.PlayerStateEtag.reset();
    if (_cache.PlayerState) _cache.PlayerState->data = nullptr;
}

void GMPlayerStateService::Uninitialise() {
    _initialised = false;
    ForgetCloud();
}

void GMPlayerStateService::Reset() {
    ++_resets;
    _sinceDecision = SinceDecision::Deleted;
    Uninitialise();
    _record.Delete();
}

void GMPlayerStateService::BeginAsAnotherPlayer() {
    ++_resets;
    _sinceDecision = SinceDecision::Deleted;
    ForgetCloud();
    _cache.PlayerStateEtag = "";
}

void GMPlayerStateService::SwitchPlayerWithRemoteState(const GetRemotePlayerStateResult& remotePlayerState) {
    BeginAsAnotherPlayer();
    const std::optional<std::int64_t> time = ParseLong(remotePlayerState.updatedAt.value_or(""));
    _record.Change([&](PlayerStateData& record) {
        // Under the old player's time, this copy could win over what the owner saves elsewhere from now on.
        record = {false, remotePlayerState.data.ToJson(), "",
                  time >= 0 ? *time : DataStore::ParseEpochSeconds(remotePlayerState.updatedAt).value_or(0)};
    });
}

void GMPlayerStateService::UseLocalStateWithRemotePlayer(const JsonValue& localPlayerState) {
    BeginAsAnotherPlayer();
    if (localPlayerState.IsNull()) return;

    // Unconfirmed and as of now, so that the player's choice outlasts an upload that fails.
    const std::uint64_t now = _time.UtcNow().UnixSeconds();
    _record.Change([&](PlayerStateData& record) { record = {true, std::move(record.Data), "", now}; });
    SaveOnRemoteOutdated({.remoteOutdated = true, .local = localPlayerState});
}

}  // namespace Veskar::GameManager::PlayerState
